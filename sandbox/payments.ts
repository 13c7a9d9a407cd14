import { randomUUID } from 'node:crypto'
import type { WxAppPayParams } from '../src/api/recharge'
import { Refusal } from './reply'

interface Outcome {
  /** Runs once, on payment. The bill stays unpaid if this refuses. */
  paid: () => void
  /** The payer left without paying. */
  refused?: () => void
}
interface Bill extends Outcome {
  title: string
  amount: string
  isPaid: boolean
}
interface Receipt {
  transactionId: string
  productId: string
  creditedTo?: string
}

/** What WeChat's app needs to pay a bill. */
export const wechatParams = (billId: string, now: number): WxAppPayParams => ({
  appid: 'wx-sandbox',
  noncestr: now.toString(36),
  packageValue: 'Sign=WXPay',
  partnerId: 'sandbox',
  prepayId: billId,
  timestamp: String(Math.floor(now / 1000)),
  sign: 'unsigned',
})

/** In-app products and their coins. */
export const appleProducts = Object.fromEntries([6, 30, 60, 300, 680, 1280].map(coins => [`coins.${coins}`, coins]))

/** The payment providers: bills to confirm, and in-app purchase receipts. */
export function createPayments() {
  const bills = new Map<string, Bill>()
  const receipts = new Map<string, Receipt>()
  function bill(id: string): Bill {
    const found = bills.get(id)
    if (!found) throw new Refusal('bill.unknown', '订单不存在')
    return found
  }
  function coinsFor(productId: string): number {
    if (!Object.hasOwn(appleProducts, productId)) throw new Refusal('product.unknown', '商品不存在')
    return appleProducts[productId]!
  }
  return {
    bill,
    coinsFor,
    /** The app passes the returned id to the payment provider inside its order. */
    createBill(title: string, amount: string, outcome: Outcome): string {
      const id = randomUUID()
      bills.set(id, { title, amount, isPaid: false, ...outcome })
      return id
    },
    pay(id: string) {
      const paying = bill(id)
      if (paying.isPaid) throw new Refusal('bill.paid', '订单已支付')
      paying.paid()
      paying.isPaid = true
    },
    refuse(id: string) {
      const { isPaid, refused } = bill(id)
      if (!isPaid) refused?.()
    },

    buyFromApple(productId: string) {
      coinsFor(productId)
      const transactionId = randomUUID()
      const receipt = randomUUID()
      receipts.set(receipt, { transactionId, productId })
      return { transactionIdentifier: transactionId, transactionReceipt: receipt, transactionState: 1 }
    },
    /** The coins that a receipt credits: 0 if already redeemed, undefined if invalid or another gamer's. */
    redeem(receipt: string, transactionId: string, gamerId: string): number | undefined {
      const found = receipts.get(receipt)
      if (found?.transactionId !== transactionId || (found.creditedTo ?? gamerId) !== gamerId) return undefined
      const coins = found.creditedTo ? 0 : coinsFor(found.productId)
      found.creditedTo = gamerId
      return coins
    },
  }
}
