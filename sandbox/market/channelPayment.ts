import type { OrderPayStatus, PayInfo, PayInfoRequest } from '../../src/api/orderPayment'
import type { Sandbox } from '../app'
import { wechatParams } from '../payments'
import { mustExist } from '../reply'
import type { Call, PublicCall } from '../routes'
import { isUnpaid, type ChannelOrder, type ChannelOrders, type PayState } from './channelOrders'
import { formatCents } from './money'

type OrderCall = Call<{ orderId: string | number }>

const payStatus: Record<PayState, OrderPayStatus['platformPayStatus']> = {
  WAIT_PAY: 'NOT_PAY',
  PAYING: 'PAYING',
  PAID: 'PAY_SUCC',
  CANCEL: 'CANCEL',
  CLOSED: 'CANCEL',
}

/** The checkout itself is a script, which shows the bill as the simulated phone does. */
const checkout = (billId: string) =>
  new Response(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
      `<title>支付宝</title><script type="module" src="/sandbox/phone/alipay.js?bill=${billId}"></script>`,
    { headers: { 'content-type': 'text/html; charset=UTF-8' } },
  )

/** The handlers that pay an order and tell how that went, for the routes of its family. */
export function payHandlers<Goods>({ world, payments, logins }: Sandbox, orders: ChannelOrders<Goods>) {
  /** One bill however often the payment is started, so that it cannot be paid twice. */
  const billOf = (order: ChannelOrder & Goods) =>
    (order.billId ??= payments.createBill(order.title, formatCents(order.amount), {
      paid: () => orders.pay(order),
      refused: () => orders.giveUp(order),
    }))

  return {
    payInfo({ me, input }: Call<PayInfoRequest>): PayInfo {
      const order = orders.mustOwn(me.gamerId, input.must('orderId'))
      input.oneOf('payType', ['WX'], '请选择支付方式')
      logins.redeemCode('wechat', input.text('wechatCode'))
      orders.begin(order, 'WX')
      const appResult = wechatParams(billOf(order), world.clock.now())
      return { orderId: order.orderId, unifiedOrderResult: { appResult } }
    },
    /**
     * Opened in a web view, which has no login: it shows the bill and nothing of its buyer. After a reload the order may
     * be paid or closed; the checkout then says so when the button is pressed.
     */
    alipayPage({ input }: PublicCall<{ orderId: string; gamerId: string }>): Response {
      const order = mustExist(orders.find(input.must('orderId')), '订单不存在')
      if (isUnpaid(order)) orders.begin(order, 'ZFB')
      return checkout(billOf(order))
    },
    payStatus: ({ me, input }: OrderCall) => {
      const order = orders.mustOwn(me.gamerId, input.must('orderId'))
      return { order, platformPayStatus: payStatus[order.state] }
    },
    cancelPay({ me, input }: OrderCall) {
      orders.cancel(orders.mustOwn(me.gamerId, input.must('orderId')))
    },
  }
}
