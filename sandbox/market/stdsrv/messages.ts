import type { StdsrvSessionPush } from '../../../src/api/push'
import type { StdsrvCard } from '../../../src/api/stdsrvGroup'
import { DAY, SECOND } from '../../clock'
import type { World } from '../../world'
import { acceptanceOf, type Group, type OrderGroup } from './records'
import { AUTO_COMMENT_TIME, CONFIRM_TIME, RESPONSE_TIME } from './rules'
import { viewOf } from './states'

const pushes = {
  new_order: ({ order }) => ({ desc: order ? '你有一个新订单' : '有客户向你咨询' }),
  match_qvp_success: () => ({ desc: '已为你匹配到vez' }),
  qvp_replaced: ({ order }) => ({ desc: order ? '该订单已替换vez' : '该咨询已替换vez' }),
  start: () => ({ desc: 'vez已开始服务' }),
  finish_order_sys_notify: () => ({ desc: '服务已完成' }),
  action_wait_echo: () => ({ desc: 'vez正在等你响应', countDownSec: RESPONSE_TIME / SECOND }),
  action_confirm_cancel: () => ({
    desc: '客服已发起退款，请确认',
    countDownSec: CONFIRM_TIME / SECOND,
    bizCountDownSec: CONFIRM_TIME / SECOND,
  }),
  continue_or_cancel_order_for_abnormal: ({ state }) => {
    const desc = state === 'CANCEL' ? '客户已取消订单' : '该订单已由其他vez继续服务'
    return { desc, groupDesc: `${desc}，请返回【接单界面】等待下次平台派单` }
  },
  consult_sleep_kick_qvp: () => ({ desc: '客户长时间未回复，你已退出咨询' }),
  inactive_consulting_destroy: () => ({ desc: '长时间未活跃，该咨询已解散' }),
} satisfies Record<string, (group: Group) => Partial<StdsrvSessionPush>>

export type PushKind = keyof typeof pushes

export function sendPush({ notices }: World, group: Group, gamerId: string, kind: PushKind) {
  const { imGroupId, product } = group
  notices.send(gamerId, {
    businessID: `stdsrv_${kind}`,
    imGroupId,
    logo: product.faceImg,
    srvName: product.name,
    srvSummary: product.summary,
    countDownSec: 10,
    ...pushes[kind](group),
  })
}

export function sendCard({ chat, gamers }: World, group: Group, businessID: StdsrvCard['businessID']) {
  const { buyerId, order } = group
  const { gamerId, proof } = acceptanceOf(group)!
  const send = (card: StdsrvCard, description: string, { from, onlyFor }: { from?: string; onlyFor?: string } = {}) =>
    chat.sendCard({ groupID: group.imGroupId, from }, card, description, { onlyFor })

  switch (businessID) {
    case 'stdsrv_finish_proof': {
      const qvpNickName = gamers.get(gamerId)!.nickName
      const card = { businessID, qvpNickName, text: proof!.text, images: proof!.images.join(',') }
      return send(card, '服务完成凭证', { from: gamerId })
    }
    case 'stdsrv_wait_commit':
      return send({ businessID, orderAutoGreatCommentDay: AUTO_COMMENT_TIME / DAY }, '服务已完成，请评价', {
        onlyFor: buyerId,
      })
    case 'stdsrv_commited':
      return send({ businessID, star: order!.comment!.star }, '感谢你的评价', { onlyFor: buyerId })
    case 'stdsrv_commited_for_qvp':
      return send({ businessID }, '客户已评价', { onlyFor: gamerId })
    case 'stdsrv_action_echo':
      return send({ businessID }, '客户已响应')
  }
}

/** Leaves the order's state in one side's system notifications. */
export function sendNotification(
  { notifications }: World,
  { state, buyerId, product, order }: OrderGroup,
  gamerId: string,
) {
  const isGamer = gamerId !== buyerId
  const { text, tips } = viewOf(state, isGamer)
  notifications.send(gamerId, {
    notifyType: 'skillSrv',
    title: `订单${text}`,
    content: `「${product.name}」${tips}`,
    url: `/pagesStdsrvOrder/${isGamer ? 'srv' : 'user'}/detail?orderId=${order.orderId}`,
  })
}
