import type { CancelStatusScene, CustomizedOrder } from '@/api/customizedOrder'

const CANCEL_NOTES: Record<CancelStatusScene, string> = {
  HOUSEKEEPER_CANCEL: '管家取消了订单',
  BUY_CANCEL: '玩家取消了订单',
  PAY_EXPIRED_CANCEL: '超时未支付，订单已自动取消',
  REFUND: '退款成功，V币已全额退回',
}

/** The title of a customized order, and the line under it. "WAIT_PAY" has the time left there. */
export function statusText(order: CustomizedOrder): { title: string; note?: string } {
  switch (order.status) {
    case 'WAIT_PAY':
      return { title: '待付款' }
    case 'SERVICE':
      return { title: '服务中', note: order.rejectReason || '订单已支付，管家将按约定时间安排服务' }
    case 'REFUND_APPLY':
      return order.orderIdentity === 'BUY'
        ? { title: '退款申请中', note: '已发起退款，请耐心等待审核' }
        : { title: '玩家申请退款', note: '请及时在后台处理' }
    case 'FINISH':
      return { title: '已完成', note: '服务已完成，期待下次再见' }
    case 'CANCEL':
      return { title: '已取消', note: order.cancelStatusScene && CANCEL_NOTES[order.cancelStatusScene] }
  }
}
