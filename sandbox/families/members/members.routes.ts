/*
 * Serves the member programme and the club cards over the shared sandbox world. Handlers that need
 * a membership pass through mustBeMember, which refuses unbound accounts and opens the member's
 * records, so it runs before growth, claims or login days are read. The rules themselves lie in
 * the level, gift bag and role helpers; the handlers check input, call these and shape the reply.
 * Public routes skip the membership check, and lists go through `paged`, with totals added around
 * the page.
 */
import type { MemberApi } from '../../../src/api/member'
import { DAY } from '../../clock'
import { formatDate, formatDateTime, readDay } from '../../dates'
import { paged } from '../../paging'
import { Envelope, mustExist, notFound } from '../../reply'
import { serve } from '../../routes'
import { mustGame, type Game } from '../../world/games'
import { texts } from '../../world/texts'
import { receiveStatusOf, validHolding } from '../benefitCard/holdings'
import { benefitsOf, CARD_DESCRIPTION, clubCardsOf } from '../clubCard'
import {
  claimGiftbag,
  claimsOf,
  GIFT_GAMES,
  giftbagsOf,
  hasGiftbags,
  loginDaysOf,
  recordName,
  worthOf,
} from './giftbags'
import { growthFor, levelAfter, levelIcon, levelLogo, privilegeCountOf, toLevels } from './levels'
import { memberLevelOf, mustBeMember } from './members'
import { defaultRoleOf, rolesOf, saveDefaultRole } from './roles'

/**
 * How many games getMorvaneGames returns, taken from the front of the world's map in insertion
 * order.
 */
const SHOP_GAMES = 6

const pick = ({ gameId, name, icon, backgroundImg }: Game) => ({ gameId, name, icon, backgroundImg })

/** The member programme and the partner club, for linked accounts. */
export default serve<MemberApi>(({ world }) => ({
  'GET /morvane/getMemberUnionCardInfo/:gameId': ({ me, input }) => {
    const { gameId } = mustGame(world, input.must('gameId'))
    const memberLv = mustBeMember(world, me.gamerId)
    const cards = world.benefitCards.cards.filter(card => card.gameId === gameId)
    // Cards without a valid holding drop out here, so `held` counts what the gamer has now and
    // `cards` what the game offers.
    const held = cards.flatMap(({ cardId }) => validHolding(world, me.gamerId, cardId) ?? [])
    // Waiting gifts take precedence in the text below: 2 holdings in WAIT give "2个礼包待领取". With
    // holdings but none waiting it offers a look at the cards, and with no holding it invites the
    // gamer to open one.
    const waiting = held.filter(holding => receiveStatusOf(holding, world.clock.now()) === 'WAIT').length
    return {
      isBind: true,
      memberAvatar: me.avatar,
      memberLv,
      memberLogo: levelLogo(memberLv),
      haveBenefitCard: cards.length > 0,
      isOpen: held.length > 0,
      cardGiftClaimDes: waiting ? `${waiting}个礼包待领取` : held.length ? '查看我的权益卡' : '开通权益卡，天天领礼包',
    }
  },
  'GET /morvane/member/getMyMemberInfo': ({ me }) => {
    // Comes before growthOf because a first call adds the welcome growth of 100. The level is
    // worked out just before that, from 0, but both values lie below the 300 of M2, so it is M1
    // either way.
    const memberLv = mustBeMember(world, me.gamerId)
    // Undefined for V5, which leaves grwRequired undefined as well.
    const next = levelAfter(memberLv)
    // The end date counts from the clock's start, so it stays put when the clock is advanced.
    return {
      memberLv,
      totalGrw: world.members.growthOf(me.gamerId),
      grwRequired: next && growthFor(next),
      priceOfClaimYear: worthOf(claimsOf(world, me.gamerId)),
      endDt: formatDate(world.clock.startedAt + 200 * DAY),
      privilegeNumber: privilegeCountOf(memberLv),
    }
  },
  'GET /morvane/member/getLevels': { public: ({ me }) => toLevels(me && memberLevelOf(world, me.gamerId)) },
  'GET /morvane/getAllEnableGames': {
    // Without a giftbagType, a gift bag of any kind is enough. With LOGIN, game 1006 drops out,
    // having no login series.
    public: ({ input }) =>
      [...world.games.values()].filter(({ gameId }) => hasGiftbags(gameId, input.text('giftbagType'))),
  },
  'GET /morvane/member/getMemberPrivilegesOfGame/:gameId': ({ me, input }) => {
    const { gameId } = mustGame(world, input.must('gameId'))
    mustBeMember(world, me.gamerId)
    if (!GIFT_GAMES.includes(gameId)) throw notFound('该游戏暂无会员礼包')
    // The login series is split off because it goes out under another name, together with the days
    // in a row. For 1006 it is empty and loginGiftbags becomes undefined.
    const { login, ...giftbags } = giftbagsOf(world, me.gamerId, gameId)
    // Each game carries the member's default role, if one is chosen; otherwise the spread adds
    // nothing and only the game's own fields remain.
    return {
      ...giftbags,
      games: GIFT_GAMES.map(id => ({ ...pick(world.games.get(id)!), ...defaultRoleOf(world, me, id) })),
      loginGiftbags: login.length ? { loginDays: loginDaysOf(world, me.gamerId), giftbags: login } : undefined,
    }
  },
  'POST /morvane/member/receiveGiftbag': ({ me, input }) => {
    // Needed before the claim: joining records the day from which login days count. Without it
    // they would be 0 and even the first login gift bag out of reach.
    mustBeMember(world, me.gamerId)
    return claimGiftbag(world, me, input.must('giftbagId', '请选择礼包'))
  },
  'POST /morvane/member/getMyGifts': ({ me, input }) => {
    const memberLevel = mustBeMember(world, me.gamerId)
    const [gameId, startDt] = [input.text('gameId'), readDay(input.text('startDt'))]
    const all = claimsOf(world, me.gamerId)
    // The start day is included. This filter narrows only the list; claimNum and the worth below
    // still come from `all`, the whole last year.
    const chosen = all.filter(({ at, bag }) => formatDate(at) >= startDt && (!gameId || bag.gameId === gameId))
    // The id alone would not tell claims apart, since an EXCLUSIVE gift bag can be claimed again
    // each month; the time is added for that.
    const { data, extra } = paged(
      input,
      chosen,
      claim => `${claim.giftbagId} ${claim.at}`,
      ({ at, bag }) => ({ giftbagName: recordName(bag), createDt: formatDateTime(at) }),
    )
    const worth = worthOf(all)
    return new Envelope(
      {
        claimGiftbags: data,
        year: '近一年领取',
        claimNum: all.length,
        claimPrice: worth,
        yearClaimPrice: worth,
        memberLevel,
        logo: levelIcon(memberLevel),
      },
      extra,
    )
  },
  'POST /morvane/member/getMyGrwList': ({ me, input }) => {
    mustBeMember(world, me.gamerId)
    // A gain becomes text with a plus sign, such as "+100", while zero or a loss stays a number.
    const { data, extra } = paged(input, world.members.growth.get(me.gamerId) ?? [], 'at', ({ type, value, at }) => ({
      type,
      createDt: formatDateTime(at),
      grw: value > 0 ? `+${value}` : value,
    }))
    return new Envelope({ totalGrw: world.members.growthOf(me.gamerId), details: data }, extra)
  },
  'GET /morvane/member/grwRules': { public: () => texts.getMvGrowthRules! },
  'GET /morvane/getMvRole/:gameId': ({ me, input }) => {
    mustBeMember(world, me.gamerId)
    return rolesOf(me, mustGame(world, input.must('gameId')).gameId)
  },
  'GET /morvane/getMvUserDefaultInfo/:gameId': ({ me, input }) => {
    const game = mustGame(world, input.must('gameId'))
    // Having no default role yet is a normal state here, answered with null and not with a
    // refusal.
    const role = defaultRoleOf(world, me, game.gameId)
    return role ? { ...role, gameLogo: game.logo, gameName: game.name } : null
  },
  'POST /morvane/saveMvUserDefaultInfo': ({ me, input }) => saveDefaultRole(world, me, input),
  'POST /morvane/saveClaimGiftRoleInfo': ({ me, input }) => saveDefaultRole(world, me, input),
  'GET /morvane/getMorvaneGames': () => [...world.games.values()].slice(0, SHOP_GAMES),

  'GET /membercard/getMyMemberCards': ({ me }) => clubCardsOf(world, me.gamerId),
  'GET /membercard/getMyMemberCardDetail/:cardId': ({ me: { gamerId, avatar, nickName }, input }) => {
    // Searches only the gamer's own cards, so somebody else's cardId gets the same refusal as one
    // that does not exist.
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
