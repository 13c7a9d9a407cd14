import { plugin, type AppleOrder, type ApplePlugin, type AppleTransaction } from '@shell/container'
import type { WxAppPayParams } from '@/api/recharge'
import { http, reportError } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'

type Done<Result = unknown> = ((result: Result) => void) | undefined
type Store = NonNullable<ApplePlugin['store']>

const PURCHASED = '1'
const FAILED = '2'
let store: Store | undefined

/** The Apple store channel; shows a toast if there is none. */
function appleStore(): Store | undefined {
  store ??= plugin('apple')?.store
  if (!store) void view.showToast('暂不支持iPhone支付!').then(() => view.showToast('获取支付失败,请联系客服'))
  return store
}

const missing = (service: string) => Promise.reject(new Error(`no ${service}`))
const forwardResult = <Result>(payment: Promise<Result>, success: Done<Result>, failure: Done) => {
  payment.then(
    result => success?.(result),
    (error: unknown) => failure?.(error),
  )
}
const inState = (transactions: AppleTransaction[], state: string) =>
  transactions.filter(one => String(one.transactionState) === state)

/**
 * Wraps the native payment plug-ins. It passes on their result; the paying page must confirm the payment with the
 * server.
 */
export const payUtil = {
  wxPay: (reply: { unifiedOrderResult?: { appResult?: WxAppPayParams } }, success?: Done, failure?: Done) =>
    payUtil.appWxPay(reply.unifiedOrderResult?.appResult, success, failure),
  appWxPay(params: WxAppPayParams | undefined, success?: Done, failure?: Done) {
    if (!params) return failure?.(new Error('no payment parameters'))
    const { appid, noncestr, packageValue, partnerId, prepayId, timestamp, sign } = params
    const order = { appid, noncestr, package: packageValue, partnerid: partnerId, prepayid: prepayId, timestamp, sign }
    forwardResult(plugin('wechat')?.pay(order) ?? missing('WeChat'), success, failure)
  },
  aliPay: (order: string, success?: Done, failure?: Done) => payUtil.appAliPay(order, success, failure),
  appAliPay: (order: string, success?: Done, failure?: Done) =>
    forwardResult(plugin('alipay')?.pay(order) ?? missing('Alipay'), success, failure),

  /** Buys in the store. The caller then has the receipt checked with `validatePaymentResult`. */
  appIosPay(order: AppleOrder, success?: Done<AppleTransaction>, failure?: Done) {
    const channel = appleStore()
    if (!channel) return failure?.(new Error('no store channel'))
    forwardResult(
      channel.loadProduct(order.productid).then(() => channel.pay(order)),
      success,
      failure,
    )
  },
  /** Purchases that were paid and never credited; false when there are none. */
  async handleNotClosedOrder(callback: (purchased: AppleTransaction[] | false) => void) {
    const channel = appleStore()
    if (!channel) return callback(false)
    const open = await channel.restore().catch(() => [])
    view.hideLoading()
    const purchased = inState(open, PURCHASED)
    callback(purchased.length ? purchased : false)
    for (const failed of inState(open, FAILED))
      channel.finish(failed).catch((error: unknown) => console.warn('finish:', error))
  },
  finishTransaction: (transaction: AppleTransaction): Promise<unknown> =>
    appleStore()?.finish(transaction) ?? missing('store channel'),
  /** True when the server credited every one of them; rejects with false otherwise. The credited ones are finished. */
  async validatePaymentResult(transactions: AppleTransaction[] = []): Promise<true> {
    const iosReceiptDataList = transactions.map(one => ({
      iosReceiptData: one.transactionReceipt,
      transactionId: one.transactionIdentifier,
    }))
    const credited: string[] = await http.post('/vcoin/applePayVerify', { iosReceiptDataList }).then(
      ({ data }) => (data ?? []).map(String),
      () => {
        reportError('apple支付失败', JSON.stringify(transactions.map(one => one.transactionIdentifier)))
        return []
      },
    )
    for (const one of transactions) {
      if (credited.includes(one.transactionIdentifier))
        payUtil.finishTransaction(one).catch((error: unknown) => console.warn('finish:', error))
    }
    if (!credited.length || credited.length !== transactions.length) throw false
    return true
  },
}
