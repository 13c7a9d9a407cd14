import type { GameHomeApi } from '../../../src/api/gameHome'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { mustGame, tagLineOf } from '../../world/games'
import { clubSite } from '../club/clubSite.service'
import { columnsOf } from './columns'
import { toGameDetail, toGameInfo } from './rows'

const LIBRARY_TAGS = ['全部', '策略', '休闲', '动作', '角色扮演', '竞速', '射击', '解谜', '音乐']
const tags = LIBRARY_TAGS.map((name, i) => ({ gameTagId: String(i + 1), name }))

/** A game's home, its followers, and the library by tag. */
export default serve<GameHomeApi>(({ world }) => {
  const { pages, follows, bookings } = world.gameHomes

  // Idempotent, so that a request whose response was lost can be repeated.
  function setFollow({ gamerId }: Gamer, gameId: string, isFollow: boolean) {
    const game = mustGame(world, gameId)
    if (follows.has(gamerId, gameId) === isFollow) return
    follows[isFollow ? 'add' : 'remove'](gamerId, gameId)
    game.followNum += isFollow ? 1 : -1
  }

  return {
    'GET /game/getGameInfoOfLibraryV2': {
      public({ me, input, header }) {
        const game = mustGame(world, input.must('gameId', '请选择游戏'))
        const detail = toGameDetail(world, game, me)
        const dwJoinClubUrl = detail.gameInfoVO.dorwaneClubNum ? clubSite(header) : ''
        return {
          ...detail,
          gameInfoVO: { ...detail.gameInfoVO, dwJoinClubUrl },
          gameColumns: columnsOf(game.gameId),
          isBooking: !!me && bookings.has(me.gamerId, game.gameId),
        }
      },
    },
    'POST /game/followGame/:gameId': ({ me, input }) => setFollow(me, input.must('gameId'), true),
    'POST /game/unfollowGame/:gameId': ({ me, input }) => setFollow(me, input.must('gameId'), false),

    'POST /game/gameAppointment': ({ me, input }) => {
      bookings.add(me.gamerId, mustGame(world, input.must('gameId', '请选择游戏')).gameId)
    },
    'POST /game/cancelAppointment/:gameId': ({ me, input }) => {
      bookings.remove(me.gamerId, mustGame(world, input.must('gameId')).gameId)
    },

    'GET /game/getGameToolInfo/:gameId': {
      public({ input }) {
        const content = pages.get(mustGame(world, input.must('gameId')).gameId)!.toolHtml
        return content ? { content } : undefined
      },
    },

    'GET /game/getGameTagList': { public: () => tags },
    'POST /game/pageQueryLibGameListByTag': {
      public({ input }) {
        const gameTagId = input.must('gameTagId', '请选择分类')
        const tag = mustExist(
          tags.find(one => one.gameTagId === gameTagId),
          '分类不存在',
        )
        return [...world.games.values()]
          .filter(game => tag === tags[0] || game.tags?.includes(tag.name))
          .map(game => ({ ...toGameInfo(world, game), tags: tagLineOf(game) }))
          .sort((a, b) => (b.commentScore ?? 0) - (a.commentScore ?? 0))
      },
    },
  }
})
