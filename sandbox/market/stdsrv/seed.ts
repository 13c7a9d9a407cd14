/*
 * Plays ten orders through the service's own operations at set times in the past, then adds one
 * that waits for a gamer. Each story places its order, lets matching run, sends the greeting and
 * takes its steps with pauses between them, all inside clock.past. The balance is read first and
 * restored near the end, since the orders spend coins.
 */
import { DAY, HOUR, MINUTE } from '../../clock'
import type { World } from '../../world'
import { FIRST } from '../../world/accounts'
import { picture } from '../../world/random'
import { cast } from '../catalogue/seeds/cast'
import type { Stdsrv } from '.'
import type { Group } from './records'
import { MATCH_DELAY } from './rules'
import { gamerGreeting, sampleProof } from './samples'

type Step = (stdsrv: Stdsrv, group: Group) => void

const start: Step = (stdsrv, group) => stdsrv.start(group.imGroupId, group.gamer!.gamerId)
const prove: Step = (stdsrv, group) => stdsrv.uploadProof(group.imGroupId, group.gamer!.gamerId, sampleProof(group))
const finish: Step = (stdsrv, group) => stdsrv.finish(group.imGroupId, group.buyerId)
const comment: Step = (stdsrv, { imGroupId, buyerId }) =>
  stdsrv.comment(imGroupId, buyerId, {
    star: 5,
    content: '节奏带得很好，全程不冷场，下次还来。',
    imgs: [picture('photo', 61, 900, 900)],
  })
const cancel: Step = (stdsrv, { imGroupId, buyerId }) =>
  stdsrv.cancel(imGroupId, buyerId, { reason: '临时有事', isConfirmed: true })
const appeal: Step = (stdsrv, { imGroupId, buyerId }) =>
  stdsrv.appeal(imGroupId, buyerId, {
    reason: '服务时长不足',
    content: '比约定的时间提前结束了，截图是当时的对局记录。',
    images: picture('photo', 62, 1362, 720),
  })
const agree: Step = (stdsrv, group) => stdsrv.judge(group, 'agree', '经核实服务时长不足，同意全额退款')
const refuse: Step = (stdsrv, group) => stdsrv.judge(group, 'refuse', '凭证显示服务已按约定完成，暂不支持退款')

/**
 * Shorter than the 10 minutes of AUTO_FINISH_TIME, so that the buyer's finish, 4 minutes after the
 * proof, comes before the automatic one. A story lasts 2 seconds plus 4 minutes a step, which has
 * to fit into its ago.
 */
const PAUSE = 4 * MINUTE

/** Oldest first. Without a gamer, one with no other part to play takes the order. */
const stories: [ago: number, productId: string, gamerId: string | undefined, steps: Step[]][] = [
  [18 * DAY, '4101', cast.seller, [start, prove, finish, comment]],
  [13 * DAY, '4104', undefined, [start, prove, finish, appeal, refuse]],
  [10 * DAY, '4105', cast.seller, [cancel]],
  [7 * DAY, '4108', undefined, [start, finish, appeal, agree]],
  [30 * HOUR, '4101', undefined, [start, prove, finish, comment]],
  [22 * HOUR, '4107', undefined, [start, prove, finish, appeal]],
  [4 * HOUR, '4105', undefined, [start, finish]],
  [90 * MINUTE, '4101', undefined, [start, cancel]],
  [25 * MINUTE, '4104', cast.exclusive, [start]],
  [10 * MINUTE, '4105', undefined, []],
]

/** Gives the first account an order in each status. Nothing but a call ends the open ones. */
export function seedOrders(stdsrv: Stdsrv, world: World) {
  const { catalogue, chat, clock, coupons, ledger } = world
  const buyerId = world.gamerByTel(FIRST)!.gamerId
  // The closing deposit tops up to this figure: 1000 coins here and 400 after the orders make a
  // deposit of 600, dated before the oldest story.
  const coins = ledger.coins(buyerId)

  const order = (productId: string, couponId?: string) =>
    stdsrv.order(buyerId, { productId, skuId: catalogue.mustProduct(productId).skus[0]!.skuId, couponId })
  // Leaves out the cast, whose members have fixed parts; undefined when nobody else is free.
  const extra = ({ product }: Group) =>
    stdsrv.dispatch.freeGamers(product, buyerId).find(gamerId => !Object.values<string>(cast).includes(gamerId))

  function welcomeCoupon() {
    return coupons.receive(buyerId, {
      id: 'welcome',
      name: '新人立减券',
      useType: 'STDSRV',
      couponType: 'REDUCE',
      reduceAmount: 5_00,
      lifetime: 7 * DAY,
    }).id
  }

  for (const [index, [ago, productId, gamerId, steps]] of stories.entries()) {
    clock.past(ago, () => {
      const group = order(productId, index === 0 ? welcomeCoupon() : undefined)
      // Has to be set before the clock passes MATCH_DELAY, or the match would be made without
      // regard to it.
      group.preferredGamerId = gamerId ?? extra(group)
      // Gives the group its gamer; the greeting below and the steps start and prove read
      // group.gamer without a check.
      clock.advance(MATCH_DELAY)
      chat.sendText({ groupID: group.imGroupId, from: group.gamer!.gamerId }, gamerGreeting(group))
      for (const step of steps) {
        clock.advance(PAUSE)
        step(stdsrv, group)
      }
    })
    // So that no seller has lost their place in the queue by the past.
    stdsrv.dispatch.freeSince.clear()
  }

  // Only an order that nobody can take stays in MATCH: this one came in just before its product was withdrawn.
  const withdrawn = [...catalogue.products.values()].find(({ isTakenDown }) => isTakenDown)!
  // With no seller offering the product, the order below finds no gamer.
  for (const seller of catalogue.sellers.values())
    seller.productIds = seller.productIds.filter(productId => productId !== withdrawn.productId)
  // Lifted only while the order is placed, then set again.
  withdrawn.isTakenDown = false
  clock.past(3 * MINUTE, () => order(withdrawn.productId))
  withdrawn.isTakenDown = true

  // The past leaves the balance as it was, and nothing unread.
  clock.past(30 * DAY, () =>
    ledger.deposit(buyerId, coins - ledger.coins(buyerId), { type: '充值', summary: '支付宝充值' }),
  )
  for (const { imGroupId } of stdsrv.groups.all()) chat.clearUnread(chat.group(imGroupId))
}
