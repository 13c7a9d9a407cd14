import type { GameCommentPost, GameReviewApi } from '../../../src/api/gameReview'
import type { Input } from '../../input'
import { limitedImages, limitedText } from '../../limits'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import type { Post } from '../../world/community'
import { mustGame } from '../../world/games'
import { toGameDetail } from '../gameHome/rows'

const MAX_LENGTH = 1000
const MAX_IMAGES = 3

/** Model codes and the names that the phones are sold under. */
const phoneNames = new Map([
  ['XH-1203', '星河 12 Pro'],
  ['SG-X3', '松果 X3'],
  ['BD-N900', '北斗 Note 9'],
])

function phoneNameOf(input: Input<{ model: string; brand: string }>): string {
  const model = limitedText(input.text('model'), 60)
  return model && (phoneNames.get(model) ?? `${limitedText(input.text('brand'), 60)} ${model}`.trim())
}

function writtenIn(input: Input<GameCommentPost>): Pick<Post, 'content' | 'postImgs' | 'phoneModel' | 'showSrv'> {
  return {
    content: limitedText(input.must('content', '请输入点评内容'), MAX_LENGTH),
    postImgs: limitedImages(input.list('fileImgs'), MAX_IMAGES),
    phoneModel: phoneNameOf(input) || undefined,
    showSrv: input.flag('showSrv'),
  }
}

/** A game's detail page and its reviews: one review for each gamer and game. */
export default serve<GameReviewApi>(({ world }) => {
  let last = 950_000

  function mustOwnReview({ gamerId }: Gamer, postId: string): Post {
    const found = world.community.posts.find(post => post.postId === postId && post.dataType === 'game_comment')
    const review = mustExist(found, '点评不存在或已被删除')
    if (review.gamerId !== gamerId) throw new Refusal('game.editGamePost.notAuthor', '只能编辑自己的点评')
    return review
  }

  return {
    'GET /game/getGameInfoOfLibrary': {
      public: ({ me, input }) => toGameDetail(world, mustGame(world, input.must('gameId', '请选择游戏')), me),
    },
    'GET /game/getGameCommentPercentage/:gameId': {
      public({ me, input }) {
        const { isRating, gameInfoVO } = toGameDetail(world, mustGame(world, input.must('gameId')), me)
        return { isRating, ratingTotalCount: gameInfoVO.ratingTotalCount }
      },
    },

    'POST /game/gameComment': ({ me, input }) => {
      const game = mustGame(world, input.must('gameId', '请选择游戏'))
      if (toGameDetail(world, game, me).isRating) throw new Refusal('game.gameComment.repeated', '你已点评过这款游戏')
      world.community.posts.unshift({
        ...writtenIn(input),
        postId: String(++last),
        dataType: 'game_comment',
        gamerId: me.gamerId,
        gameId: game.gameId,
        title: '',
        topicList: [],
        createdAt: world.clock.now(),
        commentNum: 0,
        earlierLikes: 0,
      })
    },
    'GET /game/getUpdateGamePostDetail/:postId': ({ me, input }) => {
      const { content, postImgs, phoneModel, showSrv = false } = mustOwnReview(me, input.must('postId'))
      return { content, fileImgs: postImgs, phoneModel, showSrv }
    },
    'POST /game/editGamePost': ({ me, input }) => {
      Object.assign(mustOwnReview(me, input.must('postId')), writtenIn(input))
    },

    'POST /phoneMapping/getPhoneModel': ({ input }) => phoneNameOf(input),
    'GET /skillsrv/checkGamerIsSrvForGame/:gameId': ({ me, input }) =>
      [...world.catalogue.skillServices.values()].some(
        ({ sellerId, gameId, isTakenDown }) =>
          sellerId === me.gamerId && gameId === input.text('gameId') && !isTakenDown,
      ),
  }
})
