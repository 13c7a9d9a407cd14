import type { MemberApi } from '../../../src/api/member'
import { DAY } from '../../clock'
import { formatDate } from '../../dates'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import { mustGame } from '../../world/games'
import { receiveStatusOf, validHolding } from '../benefitCard/holdings'
import { benefitsOf, CARD_DESCRIPTION, clubCardsOf } from '../clubCard'
import { mustBeMember } from './members'
import { defaultRoleOf, rolesOf, saveDefaultRole } from './roles'

const SHOP_GAMES = 6
const privileges = { M1: 2, M2: 3, V1: 4, V2: 6, V3: 8, V4: 10, V5: 12 }

/** The member programme and the partner club, for linked accounts. */
export default serve<MemberApi>(({ world }) => ({
  'GET /morvane/getMemberUnionCardInfo/:gameId': ({ me, input }) => {
    const { gameId } = mustGame(world, input.must('gameId'))
    const memberLv = mustBeMember(world, me.gamerId)
    const cards = world.benefitCards.cards.filter(card => card.gameId === gameId)
    const held = cards.flatMap(({ cardId }) => validHolding(world, me.gamerId, cardId) ?? [])
    const waiting = held.filter(holding => receiveStatusOf(holding, world.clock.now()) === 'WAIT').length
    return {
      isBind: true,
      memberAvatar: me.avatar,
      memberLv,
      memberLogo: `static/img/member/${memberLv}.png`,
      haveBenefitCard: cards.length > 0,
      isOpen: held.length > 0,
      cardGiftClaimDes: waiting ? `${waiting}个礼包待领取` : held.length ? '查看我的权益卡' : '开通权益卡，天天领礼包',
    }
  },
  'GET /morvane/member/getMyMemberInfo': ({ me }) => {
    const memberLv = mustBeMember(world, me.gamerId)
    return { memberLv, endDt: formatDate(world.clock.now() + 200 * DAY), privilegeNumber: privileges[memberLv] }
  },
  'GET /morvane/getMvRole/:gameId': ({ me, input }) => {
    mustBeMember(world, me.gamerId)
    return rolesOf(me, mustGame(world, input.must('gameId')).gameId)
  },
  'GET /morvane/getMvUserDefaultInfo/:gameId': ({ me, input }) => {
    const game = mustGame(world, input.must('gameId'))
    const role = defaultRoleOf(world, me, game.gameId)
    return role ? { ...role, gameLogo: game.logo, gameName: game.name } : null
  },
  'POST /morvane/saveMvUserDefaultInfo': ({ me, input }) => saveDefaultRole(world, me, input),
  'POST /morvane/saveClaimGiftRoleInfo': ({ me, input }) => saveDefaultRole(world, me, input),
  'GET /morvane/getMorvaneGames': () => [...world.games.values()].slice(0, SHOP_GAMES),

  'GET /membercard/getMyMemberCards': ({ me }) => clubCardsOf(world, me.gamerId),
  'GET /membercard/getMyMemberCardDetail/:cardId': ({ me: { gamerId, avatar, nickName }, input }) => {
    const card = clubCardsOf(world, gamerId).find(({ cardId }) => cardId === input.must('cardId'))
    const { cardId, cardTypeName, endDt } = mustExist(card, '权益卡不存在')
    return {
      simpleGamer: { avatar, nickName },
      simpleCard: { cardTypeName, endDt },
      ...benefitsOf(cardId),
      cardDes: CARD_DESCRIPTION,
      dwNetworkUrl: `/membercard/${cardId}`,
    }
  },
}))
