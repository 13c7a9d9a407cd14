/*
 * Decides which buttons and menu entries an order offers, from its status and flags and from who
 * looks at it where. `buyerOffer` or `gamerOffer` first returns a map of candidate buttons and the
 * one to fill; `orderButtons` then drops those that are off and adds text and style. The menu is
 * worked out separately and is empty for the gamer.
 */
import type { StdsrvOrder } from '@/api/stdsrvOrder'
import { ORDER_MORE_ACTION, ORDER_STATUS } from './stdsrvOrderConstants'

export type ButtonAction = keyof typeof TEXTS
export type MoreAction = keyof typeof ORDER_MORE_ACTION

export type OrderState = Pick<
  StdsrvOrder,
  'status' | 'imGroupIsAvailable' | 'isInAbnormal' | 'hasProof' | 'hasComment' | 'canComment' | 'canApply'
>

/** Who looks at the order, and where. */
export interface Viewer {
  isQvp: boolean
  place: 'list' | 'detail'
  /** The page lies on top of the order's chat, so it doesn't lead there. */
  isFromIM?: boolean
}

const TEXTS = {
  enterGroup: '进入服务群',
  confirmFinish: '确认完成',
  comment: '去评价',
  previewComment: '查看评价',
  buyAgain: '再来一单',
  start: '开始服务',
  finish: '完成服务',
  previewProof: '查看凭证',
  uploadProof: '上传服务凭证',
}

/** From left to right. Of those shown, `main` is the filled one. */
interface Offer {
  /**
   * The order of the keys is the order on screen, so moving a key in an offer moves its button.
   */
  shown: Partial<Record<ButtonAction, boolean>>
  /**
   * May name a button that isn't shown; then none is filled.
   */
  main?: ButtonAction
}

const { MATCH, WAIT_START, SRVING, FINISH, WAIT_COMMENT, CANCEL, REFUND } = ORDER_STATUS

const isWaiting = ({ status }: OrderState) => status === MATCH || status === WAIT_START
const isFinished = ({ status }: OrderState) => status === FINISH || status === WAIT_COMMENT

function buyerOffer(order: OrderState): Offer {
  const { status, imGroupIsAvailable: enterGroup, isInAbnormal, hasProof, hasComment, canComment } = order
  // Has to come before the plain SRVING case: an abnormal order in service offers no confirmation,
  // even with proof.
  if (isWaiting(order) || (status === SRVING && isInAbnormal)) return { shown: { enterGroup }, main: 'enterGroup' }
  // Without proof `confirmFinish` is off but stays `main`, so the group button alone appears,
  // outlined.
  if (status === SRVING) return { shown: { enterGroup, confirmFinish: hasProof }, main: 'confirmFinish' }
  // False for an unfinished order, and spreading false adds no keys: a REFUND order gets the group
  // and `buyAgain`. An existing review wins over `canComment`, so the two review buttons never
  // appear together.
  const review = isFinished(order) && { previewComment: hasComment, comment: !hasComment && canComment }
  return { shown: { enterGroup, ...review, buyAgain: true }, main: 'buyAgain' }
}

function gamerOffer(order: OrderState, place: Viewer['place']): Offer {
  const { status, imGroupIsAvailable: enterGroup, hasProof, hasComment } = order
  if (status === WAIT_START) return { shown: { enterGroup, start: true }, main: 'start' }
  if (status === SRVING) return { shown: { enterGroup, finish: !hasProof }, main: 'finish' }

  // Tied to the group being available, even where the group button itself is left out later.
  const uploadProof = status === FINISH && !hasProof && enterGroup
  // A detail page shows proof and review in its cards; a list needs buttons for them.
  if (place === 'detail') return { shown: { enterGroup, uploadProof }, main: hasProof ? 'enterGroup' : 'uploadProof' }
  if (status === FINISH)
    return {
      shown: { enterGroup, previewProof: hasProof, uploadProof, previewComment: hasComment },
      main: hasComment ? 'previewComment' : hasProof ? 'previewProof' : 'uploadProof',
    }
  // The rest of the list's statuses, MATCH and WAIT_COMMENT among them, show no button; CANCEL and
  // REFUND keep the group.
  return { shown: { enterGroup: enterGroup && (status === CANCEL || status === REFUND) }, main: 'enterGroup' }
}

export function orderButtons(order: OrderState, { isQvp, place, isFromIM }: Viewer) {
  const { shown, main } = isQvp ? gamerOffer(order, place) : buyerOffer(order)
  return (Object.keys(shown) as ButtonAction[])
    .filter(action => shown[action] && !(isFromIM && action === 'enterGroup'))
    .map(action => ({ action, text: TEXTS[action], type: action === main ? 'filled' : 'outlined' }) as const)
}

/** The entries of the "更多" menu, which is hidden without any. */
export function moreActions(order: OrderState, { isQvp }: Viewer): { text: string; action: MoreAction }[] {
  if (isQvp) return []
  if (isWaiting(order)) return [{ text: '取消订单', action: ORDER_MORE_ACTION.CANCEL }]
  return isFinished(order) && order.canApply ? [{ text: '售后申诉', action: ORDER_MORE_ACTION.APPEAL }] : []
}
