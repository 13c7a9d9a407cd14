/*
 * Lets a user pick a butler for a game, open a consultation, rate it and tip for it, and lets a
 * butler list sessions, games and ratings. Routes of the user that name a session find it through
 * ofUser, and those of the butler start with mustBeButler, so each side works on its own sessions.
 * The daily allowance, the open session and the reception count are derived from the stored
 * sessions on each request, so no counter has to be kept in step.
 */
import type { KfAppraisal, KfButler, KfConsultApi } from '../../src/api/kfConsult'
import { chatUser } from '../chat/users'
import { DAY } from '../clock'
import { formatDateTime } from '../dates'
import { handlingHtml, isNegative, NEGATIVE_REASONS, SCORE_CAPTIONS } from '../kf/ratings'
import type { Butler, Session } from '../kf/records'
import { toSession } from '../kf/rows'
import { limitedText } from '../limits'
import { checkMayTrade } from '../market/eligibility'
import { mustBeAmount, toCents, toCoins } from '../market/money'
import { paged } from '../paging'
import { mustExist, Refusal } from '../reply'
import { serve, type Call } from '../routes'
import { mustGame } from '../world/games'

const PAGE = 20
const CONSULTATIONS_A_DAY = 3
const QUICK_TIPS = [1, 5, 10]
/**
 * In whole coins, as the messages show them; toCents converts them for the comparison.
 */
const [MIN_TIP, MAX_TIP] = [1, 99]

/**
 * A session without entries gives 0 and so sorts behind the others of its group.
 */
const lastActive = ({ entries }: Session) => entries.at(-1)?.at ?? 0

export default serve<KfConsultApi>(({ world }) => {
  const { kf, clock, gamers, games, ledger } = world
  const ofUser = ({ me, input }: Call<{ sessionId: string }>) => kf.ofUser(me.gamerId, input.must('sessionId'))
  // Results of where are reversed and sorted in place further down, so it has to return a new
  // array each time.
  const consultationsOf = (gamerId: string) => kf.where(one => one.gamerId === gamerId)
  const servedBy = (butler: Butler) => kf.where(one => one.butler === butler)
  const openOf = (gamerId: string) => consultationsOf(gamerId).find(({ isOpen }) => isOpen)
  // The window slides with the clock and does not reset at midnight. With two consultations
  // started within the last DAY, 3 - 2 = 1 remains. One that began exactly a DAY ago no longer
  // counts.
  const remainingOf = (gamerId: string) =>
    CONSULTATIONS_A_DAY - consultationsOf(gamerId).filter(({ startedAt }) => startedAt > clock.now() - DAY).length
  // The user chats with the butler's proxy account, so this address goes out and not the one of
  // kfId.
  const proxyOf = ({ butler }: Session) => chatUser(butler.proxyId)

  /** The butlers of the game whom the caller may consult. */
  function butlersFor({ me, input }: Call<{ gameId: string }>) {
    // An unknown game is refused here, before any butler is looked at. Butlers who browse as users
    // do not find themselves in the list.
    const { gameId } = mustGame(world, input.must('gameId'))
    return kf.butlers.filter(({ kfId, gameIds }) => kfId !== me.gamerId && gameIds.includes(gameId))
  }

  function mustBeButler(gamerId: string) {
    const butler = kf.butlers.find(({ kfId }) => kfId === gamerId)
    if (!butler) throw new Refusal('kf.notButler', '你还不是管家')
    return butler
  }

  function toButler(butler: Butler): KfButler {
    const { kfId, avatar, name, applauseRate, earlierReceptions } = butler
    // Sessions in the store are added to the stored earlier figure: 100 earlier ones and 3
    // sessions make 103.
    const receptionNum = earlierReceptions + servedBy(butler).length
    return { kfId, avatar, name, applauseRate, receptionNum, isKfBusy: kf.isBusy(butler) }
  }

  // A gamer who is not found gives an empty name and avatar, so one such rating does not break the
  // whole list.
  function toAppraisal(gamerId: string, { at, ...rating }: NonNullable<Session['rating']>): KfAppraisal {
    const gamer = gamers.get(gamerId)
    return {
      ...rating,
      gamerAvatar: gamer?.avatar ?? '',
      gamerName: gamer?.nickName ?? '',
      createDt: formatDateTime(at),
      ratingScoreStr: SCORE_CAPTIONS.get(rating.ratingScore) ?? '',
    }
  }

  return {
    'GET /kf/userside/getKfList': call => {
      const open = openOf(call.me.gamerId)
      return {
        kfs: butlersFor(call).map(toButler),
        proxyKfImAccount: open && proxyOf(open),
        remainingConsultTimes: remainingOf(call.me.gamerId),
      }
    },
    'POST /kf/userside/startSession': call => {
      const { me, input } = call
      // Searching the filtered list means that a butler of another game, or the caller, is
      // answered as not existing.
      const chosen = butlersFor(call).find(({ kfId }) => kfId === input.must('kfId'))
      const butler = mustExist(chosen, '管家不存在')
      // A user has one consultation at a time, which also makes a repeated request harmless.
      const open = openOf(me.gamerId)
      // Comes before the checks for a busy butler and for the allowance, so a repeat succeeds even
      // if the first request took the last place. The answer names the butler of the open session,
      // whoever was asked for this time.
      if (open) return { proxyKfImAccount: proxyOf(open) }
      if (kf.isBusy(butler)) throw new Refusal('kf.busy', '当前管家接待人数已满，请选择其他管家哦！')
      if (remainingOf(me.gamerId) <= 0) throw new Refusal('kf.noTimesLeft', '很遗憾，您的咨询次数已用完')
      return { proxyKfImAccount: proxyOf(kf.start(me.gamerId, butler, input.must('gameId'))) }
    },
    'POST /kf/userside/getSessionList': ({ me, input }) =>
      paged(input, consultationsOf(me.gamerId).reverse(), 'sessionId', one => toSession(world, one), PAGE),

    'GET /kf/userside/getKfNegativeRatingTypes': () => NEGATIVE_REASONS.map(name => ({ name })),
    'POST /kf/userside/rating': call => {
      const { input } = call
      const session = ofUser(call)
      if (session.rating) throw new Refusal('kf.session.rated', '你已经评价过本次服务')
      const ratingScore = input.number('ratingScore') ?? 0
      // The captions double as the list of accepted scores: 4 has one, 5 has none and is refused.
      // A missing score becomes 0 and goes through the same check.
      if (!SCORE_CAPTIONS.has(ratingScore)) throw new Refusal('param.error', '请选择满意度')
      // Below 6 the reason must be empty or one of the listed ones. From 6 up, whatever reason was
      // sent is replaced by an empty one.
      kf.rate(session, {
        ratingScore,
        ratingScoreDes: limitedText(input.text('ratingScoreDes')),
        negativeRatingReason:
          ratingScore < 6 ? input.oneOf('negativeRatingReason', ['', ...NEGATIVE_REASONS], '请选择不满意的原因') : '',
      })
    },
    'GET /kf/userside/getNegativeRatingHandleResult/:sessionId': call =>
      handlingHtml(mustExist([ofUser(call)].find(isNegative), '本次服务没有差评记录')),

    'GET /kf/userside/getDefaultBountyAmounts': () => QUICK_TIPS,
    'POST /kf/userside/reward': call => {
      const { me, input } = call
      const session = ofUser(call)
      checkMayTrade(world, me.gamerId)
      // Counted in cents from here on: a tip of 5 coins is 500, and the limits are converted the
      // same way.
      const amount = mustBeAmount(input.number('amount'))
      if (amount < toCents(MIN_TIP)) throw new Refusal('param.error', `打赏最低金额：${MIN_TIP}V币`)
      if (amount > toCents(MAX_TIP)) throw new Refusal('param.error', `最多可打赏${MAX_TIP}V币`)
      const { butler, sessionId } = session
      const purpose = { type: '管家打赏', summary: `打赏${butler.name}`, facts: { 咨询单号: sessionId } }
      // The payment comes before the announcement. If it throws, for instance because of too few
      // coins, the session shows no tip.
      ledger.tip(me.gamerId, butler.kfId, amount, purpose, 'income')
      kf.announceTip(session, String(toCoins(amount)))
      return true
    },

    'POST /kf/kfside/getMyServiceList': ({ me, input }) => {
      // When only b is open, 1 - 0 is positive and b moves ahead, so open sessions lead. Within
      // each group the latest activity comes first.
      const sessions = servedBy(mustBeButler(me.gamerId)).sort(
        (a, b) => Number(b.isOpen) - Number(a.isOpen) || lastActive(b) - lastActive(a),
      )
      return paged(input, sessions, 'sessionId', one => toSession(world, one), PAGE)
    },
    'GET /kf/kfside/getKfGames': ({ me }) =>
      mustBeButler(me.gamerId).gameIds.map(gameId => ({ gameId, gameName: games.get(gameId)?.name ?? '' })),
    'POST /kf/kfside/getMyAppraisals': ({ me, input }) =>
      servedBy(mustBeButler(me.gamerId))
        .flatMap(({ gamerId, gameId, rating }) =>
          rating && gameId === input.text('gameId') ? { gamerId, rating } : [],
        )
        .sort((a, b) => b.rating.at - a.rating.at)
        .map(({ gamerId, rating }) => toAppraisal(gamerId, rating)),
  }
})
