import type { BenefitCardApi } from '../../../src/api/benefitCard'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { mustGame } from '../../world/games'
import { receiveStatusOf, validHolding } from './holdings'
import { toCard } from './rows'

export default serve<BenefitCardApi>(({ world }) => ({
  'GET /benefitCard/getCardsOfGame': {
    public({ me, input }) {
      const { gameId } = mustGame(world, input.must('gameId', '请选择游戏'))
      return world.benefitCards.cards.filter(card => card.gameId === gameId).map(card => toCard(world, card, me))
    },
  },
  'POST /benefitCard/receiveTodayGift': ({ me, input }) => {
    const cardId = input.must('cardId', '请选择权益卡')
    const card = mustExist(
      world.benefitCards.cards.find(one => one.cardId === cardId),
      '权益卡不存在',
    )
    const holding = validHolding(world, me.gamerId, cardId)
    if (!holding) throw new Refusal('benefitCard.notHeld', '权益卡未开通或已过期')
    const now = world.clock.now()
    const status = receiveStatusOf(holding, now)
    if (status === 'DONE') throw new Refusal('benefitCard.noGiftLeft', '礼包已领完')
    if (status === 'RECEIVED') throw new Refusal('benefitCard.receivedToday', '今日礼包已领取，明天再来吧')
    holding.receiveCount++
    holding.lastReceivedAt = now
    return [{ receiveStatus: receiveStatusOf(holding, now), typeStr: `${card.name}每日礼包`, giftbagItems: card.gift }]
  },
}))
