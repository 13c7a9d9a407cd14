/*
 * Answers requests for leaderboards, featured gamers and the search for gamers. Boards and search
 * share the same score functions, which read the current state of the world on each request, so
 * nothing has to be refreshed when somebody gains experience or posts. Both start from players()
 * and order it through ranked(), except that the newest gamers come from the registry's own order.
 */
import type { GamerListItem, RankingApi } from '../../../src/api/ranking'
import { DAY } from '../../clock'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { contains } from '../../search'
import type { Gamer } from '../../world'
import { gamerExcellents } from '../../world/community/banners'
import { levelOf, REQUIRED_EXP } from '../../world/levels'
import { describeBirthday } from '../myInfo/birthday'

const PLACES = 20
const PAGE_SIZE = 20

type Score = (gamerId: string) => number

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
const toListed = ({ gamerId, nickName, avatar, sex }: Gamer) => ({ gamerId, nickName, avatar, sex })

/** The highest first. */
const ranked = (gamers: Gamer[], scoreOf: Score) =>
  gamers.map(gamer => ({ gamer, score: scoreOf(gamer.gamerId) })).sort((a, b) => b.score - a.score)

export default serve<RankingApi>(({ world }) => {
  const { games, levels, titles, community, clock } = world

  // Official and closed accounts take no place on a board or in the search. The spread makes a new
  // array on each call, so callers may reorder it without touching the world.
  const players = () =>
    [...world.gamers.values()].filter(({ gamerId, isOfficial }) => !isOfficial && !world.closedAccounts.has(gamerId))
  const fans: Score = world.gamerHomes.fansOf
  const exp: Score = id => sum(levels.of(id).map(({ totalExp }) => totalExp))
  const points: Score = id => sum(titles.awardsOf(id).map(({ level }) => level.points))
  /** Counts for everybody in one pass. */
  function countPosts(): Score {
    // The map belongs to one call of boards(), so a later request counts again. Gamers without
    // posts aren't in it and score 0.
    const counts = new Map<string, number>()
    for (const { gamerId } of community.posts) counts.set(gamerId, (counts.get(gamerId) ?? 0) + 1)
    return id => counts.get(id) ?? 0
  }
  // Counts the games in which the gamer has reached the last level.
  const topLevels: Score = id => levels.of(id).filter(progress => levelOf(progress) === REQUIRED_EXP.length).length
  // A sliding day, not a calendar day: a gain made exactly DAY ago no longer counts.
  const recentExp: Score = id => {
    const gains = levels.of(id).flatMap(({ gains }) => gains)
    return sum(gains.filter(({ createdAt }) => createdAt > clock.now() - DAY).map(({ exp }) => exp))
  }

  const boards = (): [name: string, scoreOf: Score, unit: string][] => [
    ['人气排行榜', fans, '粉丝'],
    ['经验排行榜', exp, '经验'],
    ['成就排行榜', points, '成就点'],
    ['创作排行榜', countPosts(), '篇作品'],
    // With the seeds, a short board and an empty one.
    ['满级排行榜', topLevels, '款满级'],
    ['飙升排行榜', recentExp, '经验'],
  ]
  const by = (scoreOf: Score) => ranked(players(), scoreOf).map(({ gamer }) => gamer)
  const orders = {
    // With 200 experience, 5 points and 3 fans, the score is 200 + 10 * (5 + 3) = 280.
    zh: () => by(id => exp(id) + 10 * (points(id) + fans(id))),
    // Relies on the map of gamers keeping the order of registration.
    xj: () => players().reverse(),
    rq: () => by(fans),
  }

  // Without a birthday the item has no starSign, so a filter by star signs leaves the gamer out.
  const toItem = (gamer: Gamer): GamerListItem => ({
    ...toListed(gamer),
    ...(gamer.birthday && describeBirthday(gamer.birthday, clock.now())),
    games: levels.of(gamer.gamerId).map(({ gameId }) => games.get(gameId)!.logo),
  })

  return {
    'GET /ranking/getRankingLists': {
      // Zero scores go before the cut to 20 places. A board that nobody qualifies for is still
      // listed, with an empty gamerList.
      public: () =>
        boards().map(([name, scoreOf, unit]) => ({
          name,
          gamerList: ranked(players(), scoreOf)
            .filter(({ score }) => score > 0)
            .slice(0, PLACES)
            .map(({ gamer, score }) => ({
              ...toListed(gamer),
              tags: [`${score}${unit}`, ...(gamer.city ? [gamer.city] : [])],
            })),
        })),
    },
    'GET /gamer/getGamerExcellents': { public: () => gamerExcellents },
    'POST /gamer/getGamers': {
      public({ me, input }) {
        // An empty list means no restriction; otherwise one matching value is enough.
        const allows = (field: 'sexs' | 'starSigns', value = '') =>
          !input.list(field).length || input.list(field).includes(value)
        // toItem has to run before the filters, since starSign exists only on the finished item.
        // Blocks are checked only for a caller who is logged in.
        const found = orders[input.oneOf('orderBy', ['zh', 'xj', 'rq'])]()
          .map(toItem)
          .filter(({ gamerId }) => !me || !community.blocks.has(me.gamerId, gamerId))
          .filter(({ nickName }) => contains(nickName, input.text('keyword')))
          .filter(({ sex, starSign }) => allows('sexs', sex) && allows('starSigns', starSign))
        return paged(input, found, 'gamerId', item => item, PAGE_SIZE)
      },
    },
  }
})
