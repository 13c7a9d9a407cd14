/*
 * Serves the benefit card shop: cards on sale, a gamer's held cards, the daily gift, and the
 * orders that pay for cards. Handlers work on the arrays in world.benefitCards and turn what they
 * find into rows for the client. Creating an order gives no card yet; the holding appears when the
 * order is paid, and the daily gift then draws on that holding.
 */
import type { BenefitCardApi } from '../../../src/api/benefitCard'
import { formatDate, formatDateTime, formatIfSet, readDay } from '../../dates'
import { isUnpaid } from '../../market/channelOrders'
import { payHandlers } from '../../market/channelPayment'
import { toCoins } from '../../market/money'
import { paged } from '../../paging'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { mustGame } from '../../world/games'
import { mustBeMember } from '../members/members'
import { rolesOf } from '../members/roles'
import { receiveStatusOf, validHolding } from './holdings'
import { offerOf, toCard, toHolding, toOrder } from './rows'

export default serve<BenefitCardApi>(sandbox => {
  const { world } = sandbox
  const { cards, holdings, orders, receives } = world.benefitCards
  const { payInfo, payStatus, cancelPay, alipayPage } = payHandlers(sandbox, orders)

  // Derived from the cards on sale, so a game whose cards are all retired is not listed.
  const cardGames = () => [...world.games.values()].filter(({ gameId }) => cards.some(card => card.gameId === gameId))
  // Matches on the gamer as well as the id, so another gamer's card is reported as not found.
  const mustHold = (gamerId: string, gamerCardId: string) =>
    mustExist(
      holdings.find(one => one.gamerId === gamerId && one.gamerCardId === gamerCardId),
      '权益卡不存在',
    )

  return {
    'GET /benefitCard/getCardsOfGame': {
      public({ me, input }) {
        const { gameId } = mustGame(world, input.must('gameId', '请选择游戏'))
        return cards.filter(card => card.gameId === gameId).map(card => toCard(world, card, me))
      },
    },
    'GET /benefitCard/getGames': { public: cardGames },
    'GET /morvane/game/getBenefitCardGames': ({ me }) => {
      mustBeMember(world, me.gamerId)
      return cardGames()
    },

    'GET /benefitCard/getMyCards': ({ me }) =>
      holdings
        .filter(({ gamerId }) => gamerId === me.gamerId)
        .sort((a, b) => b.endsAt - a.endsAt)
        .map(holding => toHolding(world, holding)),
    'GET /benefitCard/getMyCardDetail/:gamerCardId': ({ me, input }) =>
      toHolding(world, mustHold(me.gamerId, input.must('gamerCardId'))),
    'POST /benefitCard/removeMyExpiredCard/:gamerCardId': ({ me, input }) => {
      const holding = mustHold(me.gamerId, input.must('gamerCardId'))
      // A card whose end is exactly now counts as expired, as it does in validHolding, so it can
      // be removed from that moment.
      if (holding.endsAt > world.clock.now()) throw new Refusal('benefitCard.valid', '权益卡尚未过期，不能移除')
      // Past gift receipts keep their own card and tier, so the history survives the removal.
      holdings.splice(holdings.indexOf(holding), 1)
    },
    'POST /benefitCard/receiveTodayGift': ({ me, input }) => {
      const holding = validHolding(world, me.gamerId, input.must('cardId', '请选择权益卡'))
      if (!holding) throw new Refusal('benefitCard.notHeld', '权益卡未开通或已过期')
      const { card, tier } = holding
      const now = world.clock.now()
      const status = receiveStatusOf(holding, now)
      if (status === 'DONE') throw new Refusal('benefitCard.noGiftLeft', '礼包已领完')
      if (status === 'RECEIVED') throw new Refusal('benefitCard.receivedToday', '今日礼包已领取，明天再来吧')
      // The count and the time must change together: receiveStatusOf reads the count to see if any
      // bag is left and the time to see if today's is gone.
      holding.receiveCount++
      holding.lastReceivedAt = now
      receives.push({ gamerId: me.gamerId, card, tier, giftbagName: '每日礼包', receivedAt: now })
      // Worked out again after the update. With 6 of 7 bags received before, the count is now 7
      // and the answer is DONE; with 11 of 30 it is RECEIVED.
      const receiveStatus = receiveStatusOf(holding, now)
      return [{ receiveStatus, typeStr: `${card.name}每日礼包`, giftbagItems: tier.dailyGift ?? [] }]
    },
    'POST /benefitCard/getMyGiftReceives': ({ me, input }) => {
      const day = readDay(input.text('receiveDt'))
      const gameId = input.text('gameId')
      // An empty game or day drops that condition, so a request without either finds the gamer's
      // whole history.
      const found = receives.filter(
        ({ gamerId, card, receivedAt }) =>
          gamerId === me.gamerId && (!gameId || card.gameId === gameId) && (!day || formatDate(receivedAt) === day),
      )
      // The receipts are kept oldest first, so reversing them puts the newest on top. A row's
      // index in the full list serves as its key, and it holds because later receipts are
      // appended.
      return paged(
        input,
        found.toReversed(),
        row => receives.indexOf(row),
        ({ card, tier, giftbagName, receivedAt }) => ({
          gameLogo: world.games.get(card.gameId)!.logo,
          gameName: world.games.get(card.gameId)!.name,
          cardName: card.name,
          tierName: tier.name,
          giftbagName,
          receiveDt: formatDateTime(receivedAt),
        }),
      )
    },

    'POST /benefitCard/order/create': ({ me, input }) => {
      mustBeMember(world, me.gamerId)
      const tierId = input.must('benefitCardTierId', '请选择权益卡档位')
      // Searches the cards on sale, so a tier of a retired card such as 60071 is not found.
      const card = mustExist(
        cards.find(({ tiers }) => tiers.some(({ cardTierId }) => cardTierId === tierId)),
        '权益卡不存在或已下架',
      )
      const tier = card.tiers.find(({ cardTierId }) => cardTierId === tierId)!
      // Looks at a valid holding of the same card: none means a first purchase, and a held one
      // allows a renewal of its own tier near its end.
      const { buttonStatus, buttonStr } = offerOf(world, tier, validHolding(world, me.gamerId, card.cardId))
      if (!buttonStatus) throw new Refusal('benefitCard.notOffered', `该权益卡${buttonStr}`)
      // The client sends the price it showed, in coins. A tier of 1800 cents must arrive as 18;
      // 18.001 is refused. The order itself is charged from the tier.
      if (input.number('payAmount') !== toCoins(tier.price))
        throw new Refusal('benefitCard.priceChanged', '价格已变更，请返回重试')

      const roleId = input
        .records('inputJson')
        .find(field => field.text('code') === 'roleId')
        ?.text('value')
      // Searches the buyer's own roles in the card's game. A missing roleId matches none of them
      // and is refused like a foreign one.
      const role = rolesOf(me, card.gameId).find(one => one.roleId === roleId)
      if (!role) throw new Refusal('benefitCard.role', '请选择游戏角色')
      // One unpaid order at a time: it must be paid, cancelled or run out before the next can be
      // created.
      if (orders.of(me.gamerId).some(isUnpaid))
        throw new Refusal('benefitCardPayService.checkCreateOrder.havePayingOrder', '您有一笔未支付的订单')

      // The payment type is read while the draft is built, so an unknown one is refused before an
      // order exists.
      return orders.create({
        gamerId: me.gamerId,
        title: `${card.name} ${tier.name}`,
        amount: tier.price,
        payType: input.oneOf('payType', ['WX', 'ZFB'], '请选择支付方式'),
        card,
        tier,
        role: { roleName: role.roleName, serverName: role.serverName },
      }).orderId
    },
    'POST /benefitCard/order/getPayInfo': payInfo,
    'GET /benefitCard/order/queryZfbAppPayInfo': { public: alipayPage },
    'POST /benefitCard/order/cancelPay/:orderId': cancelPay,
    'GET /benefitCard/order/queryPayStatus/:orderId': call => {
      const { order, platformPayStatus } = payStatus(call)
      if (platformPayStatus !== 'PAY_SUCC') return { platformPayStatus }
      // Delivery sets continuesAt when it prolongs a held card, so its absence marks a first
      // purchase.
      const isFirst = !order.continuesAt
      return {
        platformPayStatus,
        isFirst,
        giftPackageName: `${order.card.name}开通礼包`,
        continueStartTime: formatIfSet(order.continuesAt),
        succeedPageContent: isFirst ? '' : '续费的权益将在当前权益到期后生效',
        cardGiftbagItemList: order.tier.openingGift,
      }
    },
    'POST /benefitCardOrder/getMyOrders': ({ me, input }) =>
      paged(input, orders.of(me.gamerId), 'orderId', order => toOrder(world, order)),
    'GET /benefitCardOrder/getMyOrderDetail/:orderId': ({ me, input }) =>
      toOrder(world, orders.mustOwn(me.gamerId, input.must('orderId'))),
  }
})
