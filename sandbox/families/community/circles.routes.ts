import type { CircleApi, CircleItem, CircleRecord } from '../../../src/api/circle'
import { paged } from '../../paging'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { mustGame, type Game } from '../../world/games'
import { shortCount } from './format'

const toItem = ({ gameId, name, logo }: Game): CircleItem => ({ gameId, name, logo })

/** Circles, and who has joined which. */
export default serve<CircleApi>(({ world }) => {
  const { games } = world
  const { circles } = world.community

  const circlesOf = ({ gamerId }: Gamer) => [...circles.of(gamerId)].flatMap(id => games.get(id) ?? [])
  const toRecord =
    (me?: Gamer) =>
    (game: Game): CircleRecord => ({
      ...toItem(game),
      followNumStr: shortCount(circles.to(game.gameId).size),
      hotScoreStr: shortCount(game.hotScore ?? 0),
      isFollow: !!me && circles.has(me.gamerId, game.gameId),
    })

  return {
    'POST /circle/pageQueryMyCircleSimple': ({ me }) => circlesOf(me).map(toItem),
    'POST /circle/pageQueryMyCircle': ({ me, input }) => paged(input, circlesOf(me), 'gameId', toRecord(me)),
    'POST /circle/pageQueryCircle': {
      public: ({ me, input }) => paged(input, [...games.values()], 'gameId', toRecord(me)),
    },
    'POST /circle/follow/:gameId': ({ me, input }) =>
      circles.add(me.gamerId, mustGame(world, input.must('gameId')).gameId),
    'POST /circle/unfollow/:gameId': ({ me, input }) => circles.remove(me.gamerId, input.must('gameId')),
  }
})
