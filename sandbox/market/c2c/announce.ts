import type { C2cCardOrder, C2cOrderCardData } from '../../../src/api/c2cChat'
import { SECOND } from '../../clock'
import { formatDateTime } from '../../dates'
import type { World } from '../../world'
import { causeTexts, otherSide, partyOf, stateNames, titleOf, type Order, type Side } from './order'
import { ACCEPT_TIME } from './table'

const summaryOf = (order: Order) => ({
  orderId: order.orderId,
  productImg: order.productImg,
  productNameAndSkuName: titleOf(order),
  orderDt: formatDateTime(order.createdAt),
})

function postCards({ gamers, chat }: World, order: Order, sender: Side) {
  const { buyerId, sellerId, state, proof, cause } = order
  const address = { from: partyOf(order, sender), to: partyOf(order, otherSide(sender)) }
  const post = (card: C2cOrderCardData, description: string) => chat.sendCard(address, card, description)
  const common: C2cCardOrder = { ...summaryOf(order), customerId: buyerId, qvpId: sellerId, skuId: order.skuId }

  if (state === 'COMPLETE' && proof) {
    const { avatar: qvpAvatar, nickName: qvpNickName } = gamers.get(sellerId)!
    const { text, images } = proof
    post({ businessID: 'c2c_upload_proof', ...common, qvpAvatar, qvpNickName, text, images }, '[服务凭证]')
    return
  }
  // The chat reloads its orders only when an order card or a proof is the newest message, so this one goes first.
  if (state === 'FINISH') order.commentCardId ??= post({ businessID: 'c2c_order_comment', ...common }, '[服务评价]')
  const title = stateNames[state]
  post({ businessID: 'c2c_srv_order', ...common, title, msg: cause && causeTexts[cause] }, `[订单] ${title}`)
}

function push({ notices, notifications }: World, order: Order, side: Side) {
  notifications.send(partyOf(order, side), {
    notifyType: 'skillSrv',
    title: `订单${stateNames[order.state]}`,
    content: `你${side === 'buyer' ? '购买' : '提供'}的「${titleOf(order)}」${stateNames[order.state]}，点击查看。`,
    customLogoUrl: order.productImg,
    url: `/pagesC2cOrder/${side === 'buyer' ? 'user' : 'srv'}/detail?orderId=${order.orderId}`,
  })
  const common = { ...summaryOf(order), desc: stateNames[order.state], gamerId: partyOf(order, otherSide(side)) }
  notices.send(
    partyOf(order, side),
    order.state === 'MATCH'
      ? { businessID: 'c2c_order_top_create', ...common, confirmAcceptTimeoutSec: ACCEPT_TIME / SECOND }
      : { businessID: 'c2c_order_top', ...common, countDownSec: 5, buttonText: '去查看', buttonLink: 'enterIm' },
  )
}

/** Announces the order's new state: a card in the pair's chat, and a push to whoever didn't cause it. */
export function announce(world: World, order: Order, by: string) {
  postCards(world, order, by === 'buyer' ? 'buyer' : 'seller')
  for (const side of ['buyer', 'seller'] as const) if (side !== by) push(world, order, side)
}
