import type { PayPlatform, RechargeApi } from '../../../src/api/recharge'
import { formatCents, mustBeAmount, toCents, type Cents } from '../../market/money'
import { appleProducts, wechatParams } from '../../payments'
import { notFound, Refusal } from '../../reply'
import { serve } from '../../routes'

interface Recharge {
  gamerId: string
  amount: Cents
  platform: PayPlatform
  /** One bill however often the payment is started, so that it cannot be paid twice. */
  billId?: string
}

const MIN_YUAN = 1
const platformNames = { WechatPay: '微信', AliPay: '支付宝', Apple: 'App Store' }

const products = Object.entries(appleProducts).map(([appleProductId, coins], i) => ({
  rechargeProductId: String(801 + i),
  rmbAmount: coins,
  vcoinAmount: coins,
  appleProductId,
}))

/** Coins for money, one for each yuan. */
export default serve<RechargeApi>(({ world: { clock, ledger }, logins, payments }) => {
  const recharges = new Map<string, Recharge>()

  const credit = (gamerId: string, amount: Cents, platform: keyof typeof platformNames) =>
    ledger.deposit(gamerId, amount, { type: '充值', summary: `${platformNames[platform]}充值` })

  function mustRecharge(gamerId: string, id: string): Recharge {
    const recharge = recharges.get(id)
    if (recharge?.gamerId !== gamerId) throw notFound('充值订单不存在')
    return recharge
  }
  const statusOf = ({ billId }: Recharge) =>
    !billId ? 'NOT_ORDER' : payments.bill(billId).isPaid ? 'PAY_SUCC' : 'NOT_PAY'

  return {
    'GET /vgold/getRechargeProduct': () => ({
      rechargeRatio: 1,
      minRechargeAmount: MIN_YUAN,
      rechargeProduct: products,
    }),

    'POST /vcoin/createPayRecharge': ({ me, input }) => {
      const platform = input.oneOf('payPlatform', ['WechatPay', 'AliPay'], '请选择支付方式')
      const productId = input.text('rechargeProductId')
      const product = products.find(({ rechargeProductId }) => rechargeProductId === productId)
      if (productId && !product) throw notFound('充值商品不存在')
      const amount = mustBeAmount(product?.rmbAmount ?? input.number('amount'))
      if (amount < toCents(MIN_YUAN)) throw new Refusal('param.error', `充值金额不得少于${MIN_YUAN}元`)
      const id = String(840_001 + recharges.size)
      recharges.set(id, { gamerId: me.gamerId, amount, platform })
      return id
    },

    'POST /vcoin/payRecharge': ({ me, input }) => {
      const recharge = mustRecharge(me.gamerId, input.must('rechargeId'))
      const { gamerId, amount, platform } = recharge
      input.oneOf('payPlatform', [platform], '支付方式与订单不符')
      if (statusOf(recharge) === 'PAY_SUCC') throw new Refusal('bill.paid', '订单已支付')
      if (platform === 'WechatPay') logins.redeemCode('wechat', input.text('wechatCode'))
      const billId = (recharge.billId ??= payments.createBill('V币充值', formatCents(amount), {
        paid: () => credit(gamerId, amount, platform),
      }))
      return {
        unifiedOrderResult:
          platform === 'WechatPay'
            ? { appResult: wechatParams(billId, clock.now()) }
            : { appPayString: `out_trade_no=${billId}` },
      }
    },

    'POST /vcoin/queryRechargePayStatus/:rechargeId': ({ me, input }) => ({
      platformPayStatus: statusOf(mustRecharge(me.gamerId, input.must('rechargeId'))),
    }),

    'POST /vcoin/applePayVerify': ({ me, input }) => {
      const verified: string[] = []
      for (const receipt of input.records('iosReceiptDataList')) {
        const transactionId = receipt.text('transactionId')
        const coins = payments.redeem(receipt.text('iosReceiptData'), transactionId, me.gamerId)
        if (coins === undefined) continue
        credit(me.gamerId, toCents(coins), 'Apple')
        verified.push(transactionId)
      }
      return verified
    },
  }
})
