/*
 * Plays random calls against the service and checks that its groups stay consistent. A move on a
 * group prefers one in which the action is possible, and sends its request mostly as the right
 * member; fields beside the group's id pass through spoil. Impossible actions and wrong callers
 * thus occur as well, and must not break a rule either. The audit compares each group with its
 * chat, payment and coupon, and looks for gamers bound to two groups at once. Groups from seeding
 * are left out throughout.
 */
import type { Endpoint } from '../../../src/api/contract'
import { chatUser } from '../../chat/users'
import { SECOND } from '../../clock'
import type { Game, Move, MovesOf } from '../randomPlay/game'
import { acceptanceOf, type Group, type Side } from './records'
import { states } from './states'
import { table, type Action } from './table'

/** P2P with many gamers and with few, P2PS, KF. */
const PRODUCTS = ['4101', '4101', '4104', '4123', '4102', '4103']

/**
 * Returns one line for each broken rule, so an empty list means that they all hold. A gone group
 * is passed over before its chat is looked up.
 */
function auditGroup({ sandbox }: Game, group: Group): string[] {
  const { chat, coupons } = sandbox.world
  const { imGroupId, state, order, buyerId, gamer, agentId } = group
  if (state === 'gone') return []
  const members = [buyerId, gamer?.gamerId, agentId].flatMap(gamerId => (gamerId ? [chatUser(gamerId)] : []))
  const { memberships, group: profile } = chat.group(imGroupId)
  const isReturned = state === 'CANCEL' || state === 'REFUND'
  // A finishedAt alone isn't enough, as an order can be finished and then refunded on appeal.
  const isEarned = !!order?.finishedAt && !isReturned
  const isPaidOut = order?.hold.settlement?.status === 'FINISH'
  // For an order of 100, hold.left() has to be 100 during service and dispute, and 0 after CANCEL,
  // REFUND or a finished settlement. The rules about payment are added only when there is an
  // order.
  const checks: Record<string, boolean> = {
    'the chat has its members': String([...memberships.keys()].sort()) === String(members.sort()),
    'the chat is muted with it': profile!.isMuted === !!states[state].isMute,
    'it has a gamer only when matched': !gamer || !['alone', 'MATCH', 'frozen'].includes(state),
    ...(order && {
      'its gamer has accepted it': acceptanceOf(group)?.gamerId === gamer?.gamerId,
      'it holds the payment until it is returned or settled':
        order.hold.left() === (isReturned || isPaidOut ? 0 : order.hold.amount),
      'it is earned by its gamer once finished': !isEarned || order.hold.settlement?.gamerId === gamer?.gamerId,
      'it is paid out only when earned and undisputed': !isPaidOut || (isEarned && state !== 'REFUNDING'),
      'its coupon is used': !order.coupon || isReturned || coupons.stateOf(order.coupon) === 'YSY',
    }),
  }
  return Object.keys(checks).flatMap(rule => (checks[rule] ? [] : [`${imGroupId} in ${state} breaks: ${rule}`]))
}

const movesOf: MovesOf = game => {
  const { sandbox, random, buyers, as, spoil } = game
  const { stdsrv, catalogue, coupons, clock } = sandbox.world
  // With 11 groups from seeding, slice(11) begins at the first group of the game. This relies on
  // groups.all() listing new groups last.
  const seeded = stdsrv.groups.all().length
  const groups = () => stdsrv.groups.all().slice(seeded)
  let requestId = 0

  game.giveCoupons('STDSRV')

  /** Mostly a group in which the action is possible, so that the deep states are reached. */
  function pick(side: Side, action?: Action) {
    // Empty without an action, so that the choice then falls on all groups.
    const fitting = groups().filter(group => action && stdsrv.can(group, side, action))
    return game.recent(fitting.length && random.chance(0.8) ? fitting : groups())
  }

  /** Mostly by the right member; else by the other side, a removed gamer or a stranger. */
  const call =
    (side: Side, action: Action | undefined, endpoint: Endpoint, fields?: (group: Group) => object): Move =>
    () => {
      const group = pick(side, action)
      if (!group) return
      const { imGroupId, buyerId, gamer, removedGamerIds } = group
      // The gamer's place may be empty; a draw that hits it falls back to the buyer.
      const anybody = random.one([buyerId, gamer?.gamerId, ...removedGamerIds, random.one(buyers)]) ?? buyerId
      const member = (side === 'gamer' && gamer?.gamerId) || buyerId
      // Only the fields beside the group's id are spoilt: that may be part of the path.
      const input = { imGroupId, ...(fields && spoil(fields(group))) }
      // The draw for anybody can hit the right member too, so fewer than one call in ten comes
      // from a wrong one.
      return as(random.chance(0.9) ? member : anybody).send(endpoint, input)
    }
  const staff =
    (action: Action): Move =>
    () => {
      const group = pick('staff', action)
      return group && game.staff('stdsrv', group.imGroupId, action)
    }

  function order() {
    // About three in ten orders start from an existing group and keep its buyer, product and
    // consultingId. As pick may return a group that already has an order, attempts at a second one
    // occur too.
    const group = random.chance(0.3) ? pick('buyer', 'order') : undefined
    const buyerId = group?.buyerId ?? random.one(buyers)
    const { productId, skus } = group?.product ?? catalogue.products.get(random.one(PRODUCTS))!
    // After id 7, one order in ten sends 7 again like a repeated request, and the others send 8.
    // The lastOrderId may belong to another buyer.
    const input = {
      productId,
      skuId: random.one(skus).skuId,
      couponId: random.chance(0.3) ? random.one(coupons.ownedBy(buyerId))?.id : null,
      consultingId: group?.consultingId,
      lastOrderId: game.recent(groups())?.order?.orderId,
      requestId: random.chance(0.1) ? requestId : ++requestId,
    }
    return as(buyerId).send('POST /stdsrv/order/createOrderV3', spoil(input))
  }

  // The waits among the moves outlast the limits in the rules: 3 seconds the match delay of 2, 70
  // the minute for a response, and 310 the 5 minutes of idle time.
  return {
    // prettier-ignore
    moves: {
      consult: [2, () => as(random.one(buyers)).send('POST /stdsrv/order/createConsulting', spoil({ productId: random.one(PRODUCTS) }))],
      order: [6, order],
      heartbeat: [2, call('buyer', 'order', 'GET /stdsrv/order/heart/:imGroupId')],
      wait: [8, async () => (clock.advance(random.one([3, 3, 70, 310]) * SECOND), { code: 'succ' })],
      read: [2, call('gamer', undefined, 'GET /stdsrv/order/getBizInfoForSession/:imGroupId')],
      readOrder: [1, call('buyer', undefined, 'GET /stdsrv/order/myOrder/:orderId', ({ order }) => ({ orderId: order?.orderId }))],
      listAccepted: [1, call('gamer', undefined, 'POST /stdsrv/order/pagedQueryAcceptOrders')],
      changeQvp: [2, call('buyer', 'changeQvp', 'POST /stdsrv/order/changeQvp', ({ gamer }) => ({ changeGamerIdList: [gamer?.gamerId] }))],
      serviceAppeal: [1, call('buyer', 'serviceAppeal', 'POST /stdsrv/order/serviceAppeal/:imGroupId')],
      callKf: [1, call('buyer', undefined, 'POST /stdsrv/order/callKf/:imGroupId')],
      start: [7, call('gamer', 'start', 'POST /stdsrv/order/qvpStartService/:imGroupId')],
      uploadProof: [2, call('gamer', 'uploadProof', 'POST /stdsrv/order/uploadProof', () => ({ proofText: '完成', proofImgList: ['img/a.png'] }))],
      finish: [2, call('buyer', 'finish', 'POST /stdsrv/order/finishOrder/:imGroupId')],
      comment: [2, call('buyer', 'comment', 'POST /stdsrv/order/commentOrder', ({ order }) => ({ orderId: order?.orderId, star: 4 }))],
      report: [4, call('gamer', 'report', 'POST /stdsrv/order/reportCustomerAbnormal/:imGroupId')],
      echo: [1, call('buyer', 'echo', 'POST /stdsrv/order/echoForAbnormal/:imGroupId')],
      exit: [1, call('gamer', 'exit', 'POST /stdsrv/order/qvpExitForAbnormal/:imGroupId')],
      continue: [1, call('buyer', 'continue', 'POST /stdsrv/order/continueOrderForAbnormal')],
      cancel: [3, call('buyer', 'cancel', 'POST /stdsrv/order/cancelOrder', () => ({ reason: '不想玩了', isContinueCancel: random.chance(0.5) }))],
      rejectCancel: [1, call('buyer', 'rejectCancel', 'POST /stdsrv/order/rejectCancel/:imGroupId')],
      refundAppeal: [2, call('buyer', 'refundAppeal', 'POST /stdsrv/order/refundAppeal', () => ({ refundReason: '其他', refundContent: '不满意' }))],
      join: [1, staff('join')],
      ask: [1, staff('ask')],
      agree: [2, staff('agree')],
      refuse: [2, staff('refuse')],
    },
    goals: [...new Set(table.map(({ to }) => to))],
    // Shows current states only; one that a group has left again is no longer listed.
    reached: () => groups().map(({ state }) => state),
    snapshot: () => groups().map(({ product, ...group }) => group),
    audit() {
      // A gamer counts as busy until the state mutes the group, since that sets them free.
      const busy = groups().flatMap(({ state, gamer }) => (gamer && !states[state].isMute ? [gamer.gamerId] : []))
      // Keeps the repeats: a, b, a gives one a.
      const doubled = busy.filter((gamerId, i) => busy.indexOf(gamerId) !== i)
      return [...groups().flatMap(group => auditGroup(game, group)), ...doubled.map(id => `${id} serves two groups`)]
    },
  }
}

export default movesOf
