/*
 * Turns an action name on an order row or page into what it does: leave for the chat, a detail,
 * appeal or refund page, hand the order id to the caller's buy popup, or open a sheet. The
 * handlers that leave for a page or chat first emit a notice on the bus that names the order.
 * Those that open a sheet put the order into the shared `openOrder` and raise one flag in `shown`;
 * `openOrder` is also given the rules for finding that order again and for when a sheet no longer
 * fits it.
 */
import { reactive, shallowRef } from 'vue'
import type { StdsrvOrder, StdsrvOrderLeave, StdsrvOrderProof } from '@/api/stdsrvOrder'
import { useOpenOrder } from '@/components/order/useOpenOrder'
import { bus } from '@/utils/bus'
import { imUtil } from '@/utils/chat/imUtil'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { sameId } from '@/utils/sameId'
import { view } from '@/utils/ui/viewUtil'
import type { ButtonAction, MoreAction } from '../orderButtons'
import { leaveNotice, rowNotice } from '../orderStatus'

export type OrderAction = ButtonAction | MoreAction | 'openDetail' | 'refundRecord'

const _sendCacheMessage = (notice: StdsrvOrderLeave) => bus.emit('on_leave_stdsrv_order_list', notice)

function openGroup(order: StdsrvOrder, step?: 'start' | 'finish') {
  if (!order.imGroupId) return void view.showToast('暂无群聊信息')
  // Starting or finishing a service gets past an unavailable group; just the plain way into the
  // chat is stopped here. A missing group id stops all three.
  if (!step && !order.imGroupIsAvailable) return void view.showToast('群组错误')
  _sendCacheMessage(leaveNotice(order))
  imUtil.openSrvChat(order.imGroupId, false, `${step ? `&type=${step}` : ''}&isFromOrder=1`)
}
const toSrvGroupChat = (order: StdsrvOrder) => openGroup(order)
const toStartSrv = (order: StdsrvOrder) => openGroup(order, 'start')
const toFinishSrv = (order: StdsrvOrder) => openGroup(order, 'finish')

function toDetail(order: StdsrvOrder) {
  const { orderId, orderAcceptId, status } = order
  // The refund id goes along just for status REFUND, and just to the buyer's page; an order with
  // an `orderAcceptId` opens the server's page, which isn't given it.
  const orderRefundId = status === 'REFUND' ? order.orderRefundId : undefined
  _sendCacheMessage(rowNotice(order))
  router.navigateTo(
    orderAcceptId
      ? link('/pagesStdsrvOrder/srv/detail', { orderId, orderAcceptId })
      : link('/pagesStdsrvOrder/user/detail', { orderId, orderRefundId }),
  )
}

function toAppeal(order: StdsrvOrder) {
  _sendCacheMessage(rowNotice(order))
  router.navigateTo(link('/pagesStdsrvOrder/appeal', { orderId: order.orderId, imGroupId: order.imGroupId }))
}

function toRefundDetail(order: StdsrvOrder) {
  _sendCacheMessage(leaveNotice(order))
  router.navigateTo(link('/pagesStdsrvOrder/refund/record', { orderRefundId: order.orderRefundId }))
}

/** What can be done with a standard order: each action leaves for a page, or opens one of `OrderPopups`. */
export function useOrderMixin(orders: () => StdsrvOrder[], openBuyStdsrvPopup: (orderId: string) => void) {
  /** Without one, the proof sheet loads that of the order's acceptance. */
  const proofData = shallowRef<StdsrvOrderProof>()
  const shown = reactive({ cancel: false, comment: false, previewComment: false, proof: false, uploadProof: false })

  const openOrder = useOpenOrder<StdsrvOrder>({
    // Compared by the row's key, which leaves the refund id out, so an order that gains a refund
    // while its sheet is open is still found.
    latest: opened => orders().find(order => sameId(rowNotice(order).id, rowNotice(opened).id)),
    // Each sheet holds the order to its own condition. With the cancel sheet open, a change from
    // SRVING to FINISH no longer fits; the two preview sheets set no condition, and `close` leaves
    // them alone too.
    fits: ({ status, canComment, hasProof }) =>
      !(
        (shown.cancel && !['MATCH', 'WAIT_START', 'SRVING'].includes(status)) ||
        (shown.comment && !canComment) ||
        (shown.uploadProof && hasProof)
      ),
    close: () => void (shown.cancel = shown.comment = shown.uploadProof = false),
    refresh: ({ imGroupId }) => bus.emit('stdsrv_order_changed', imGroupId),
  })

  const open = (sheet: keyof typeof shown) => (order: StdsrvOrder) => {
    openOrder.open(order)
    shown[sheet] = true
  }
  function previewProof(order: StdsrvOrder, proof?: StdsrvOrderProof) {
    // Set on each call, also to undefined: `act` passes no proof, which clears the one from an
    // earlier preview.
    proofData.value = proof
    open('proof')(order)
  }

  // Typed as a full record, so a new button or menu action doesn't compile until it has a handler
  // here.
  const handlers: Record<OrderAction, (order: StdsrvOrder) => void> = {
    openDetail: toDetail,
    refundRecord: toRefundDetail,
    enterGroup: toSrvGroupChat,
    start: toStartSrv,
    finish: toFinishSrv,
    confirmFinish: toFinishSrv,
    APPEAL: toAppeal,
    CANCEL: open('cancel'),
    comment: open('comment'),
    previewComment: open('previewComment'),
    uploadProof: open('uploadProof'),
    previewProof,
    buyAgain: ({ orderId }) => openBuyStdsrvPopup(orderId),
  }
  const act = (action: OrderAction, order: StdsrvOrder) => handlers[action](order)

  return { cacheOrder: openOrder.order, answered: openOrder.answered, proofData, shown, act, previewProof }
}
