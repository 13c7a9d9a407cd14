import { randomUUID } from 'node:crypto'
import { Refusal } from './reply'

interface Bill {
  title: string
  amount: string
  isPaid: boolean
  paid: () => void
}
interface Receipt {
  transactionId: string
  productId: string
  creditedTo?: string
}

/** What the phone's own store sells, and how many coins it brings. */
export const appleProducts = Object.fromEntries([6, 30, 60, 300, 680, 1280].map(coins => [`coins.${coins}`, coins]))

/** The payment services' side: bills that a person confirms or not, and the receipts of the phone's own store. */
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
    /** Asks for money; `paid` runs once, when it has come. The bill's id travels in what the app hands to the payment service. */
    ask(title: string, amount: string, paid: () => void): string {
      const id = randomUUID()
      bills.set(id, { title, amount, isPaid: false, paid })
      return id
    },
    pay(id: string) {
      const paying = bill(id)
      if (paying.isPaid) throw new Refusal('bill.paid', '订单已支付')
      paying.isPaid = true
      paying.paid()
    },

    buyFromApple(productId: string) {
      coinsFor(productId)
      const transactionId = randomUUID()
      const receipt = randomUUID()
      receipts.set(receipt, { transactionId, productId })
      return { transactionIdentifier: transactionId, transactionReceipt: receipt, transactionState: 1 }
    },
    /** How many coins a receipt still brings this gamer; nothing for one that isn't theirs. */
    redeem(receipt: string, transactionId: string, gamerId: string): number | undefined {
      const found = receipts.get(receipt)
      if (found?.transactionId !== transactionId || (found.creditedTo ?? gamerId) !== gamerId) return undefined
      const coins = found.creditedTo ? 0 : coinsFor(found.productId)
      found.creditedTo = gamerId
      return coins
    },
  }
}
