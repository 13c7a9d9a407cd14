/*
 * Shows the caller's member level and club cards, together with a short list of games. Nothing is
 * changed here: level and cards are worked out from the world on each request, and a caller
 * without a level or without the requested card is refused.
 */
import type { MemberApi } from '../../src/api/member'
import { DAY } from '../clock'
import { formatDate } from '../dates'
import { mustExist, Refusal } from '../reply'
import { serve } from '../routes'
import { memberLevelOf } from '../world/accounts'
import { benefitsOf, CARD_DESCRIPTION, clubCardsOf } from './clubCard'

const SHOP_GAMES = 6
/**
 * Needs an entry for each level that memberLevelOf can return, as the level is used directly as
 * the key.
 */
const privileges = { M1: 2, M2: 3, V1: 4, V2: 6, V3: 8, V4: 10, V5: 12 }

/** The member programme and the partner club, for linked accounts. */
export default serve<MemberApi>(({ world }) => ({
  'GET /morvane/member/getMyMemberInfo': ({ me }) => {
    const memberLv = memberLevelOf(world.accounts.get(me.gamerId)!)
    // Having no level is answered as having no linked account.
    if (!memberLv) throw new Refusal('mv_bind_require', '请先绑定Morvane账号')
    // The end date is not stored; it stays 200 days ahead of the clock.
    return { memberLv, endDt: formatDate(world.clock.now() + 200 * DAY), privilegeNumber: privileges[memberLv] }
  },
  'GET /morvane/getMorvaneGames': () => [...world.games.values()].slice(0, SHOP_GAMES),

  'GET /membercard/getMyMemberCards': ({ me }) => clubCardsOf(world, me.gamerId),
  'GET /membercard/getMyMemberCardDetail/:cardId': ({ me: { gamerId, avatar, nickName }, input }) => {
    // Searches only the caller's cards, so the id of another gamer's card counts as missing unless
    // the caller has it too.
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
