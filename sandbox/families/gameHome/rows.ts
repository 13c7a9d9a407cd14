import type { GameDetail, GameInfo } from '../../../src/api/game'
import type { Game, Gamer, World } from '../../world'

const reviewsOf = ({ community }: World, gameId: string) =>
  community.posts.filter(post => post.dataType === 'game_comment' && post.gameId === gameId)

/** "1.2W" from ten thousand on. */
const rounded = (count: number) => (count < 10_000 ? count : `${(count / 10_000).toFixed(1)}W`)

export function toGameInfo(world: World, { letter: _, ...game }: Game): GameInfo {
  const { earlierRatings, score, clubNum } = world.gameHomes.pages.get(game.gameId)!
  return {
    ...game,
    followNum: rounded(game.followNum),
    ratingTotalCount: earlierRatings + reviewsOf(world, game.gameId).length,
    commentScore: score,
    commentScoreStr: score ? score.toFixed(1) : '',
    dorwaneClubNum: clubNum,
  }
}

export function toGameDetail(world: World, game: Game, me?: Gamer): GameDetail {
  const { pages, follows } = world.gameHomes
  return {
    gameInfoVO: toGameInfo(world, game),
    isFollow: !!me && follows.has(me.gamerId, game.gameId),
    isRating: reviewsOf(world, game.gameId).some(review => review.gamerId === me?.gamerId),
    realGameInfoVO: pages.get(game.gameId)!.media,
  }
}
