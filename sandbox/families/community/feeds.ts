import type { PostPageQuery, PostScene } from '../../../src/api/post'
import type { Input } from '../../input'
import { mustLogin, Refusal } from '../../reply'
import type { Gamer, World } from '../../world'
import type { Post } from '../../world/community'
import { wendaStatus } from '../../world/community/bounties'
import { hasMedia } from './rows'

interface FeedRequest {
  world: World
  me?: Gamer
  input: Input<PostPageQuery>
}
type PostFilter = (post: Post) => boolean

const everything: PostFilter = () => true

function byFollowed({ world, me }: FeedRequest): PostFilter {
  const followed = world.community.follows.of(mustLogin(me).gamerId)
  return post => followed.has(post.gamerId)
}

/** Each scene's base filter. Personal scenes need a login. */
const scenes: Record<PostScene, (input: FeedRequest) => PostFilter> = {
  '': () => everything,
  homeV2: () => everything,
  homeFeaturedV2: () => post => !!post.isFeatured,
  homeFollowV2: byFollowed,
  homeFollow: byFollowed,
  homeCityV2: ({ input }) => {
    input.must('city', '请选择城市')
    return everything
  },
  homeHotGame: ({ input }) => {
    input.must('gameId', '请选择游戏')
    return everything
  },
  homeWenda: () => post => post.dataType === 'wenda',
  homeCircleV2: ({ world, me }) => {
    const joined = world.community.circles.of(mustLogin(me).gamerId)
    return post => joined.has(post.gameId ?? '')
  },
  myContent: ({ me }) => {
    const { gamerId } = mustLogin(me)
    return post => post.gamerId === gamerId
  },
  topicDoubleRow: () => everything,
  srvQvpPost:
    ({ world }) =>
    post =>
      !!world.gamers.get(post.gamerId)?.identity,
}

const kinds = ['post', 'wenda', 'game_comment', 'game_strategy']

function filters({ world, me, input }: FeedRequest): PostFilter[] {
  const blocked = world.community.blocks.of(me?.gamerId ?? '')
  const author = (post: Post) => world.gamers.get(post.gamerId)
  const [city, gameId, status, topic, kind, sex] = (
    ['city', 'gameId', 'wendaStatus', 'topic', 'dataType', 'sex'] as const
  ).map(input.text)
  const guideType = input.text('strategyTypeId')
  const gamerIds = input.list('gamerIds')
  if (kind && !kinds.includes(kind)) throw new Refusal('param.error', '没有这种内容')
  const all: (PostFilter | '' | 0 | false | undefined)[] = [
    blocked.size && (post => !blocked.has(post.gamerId)),
    input.flag('isHaveMedia') && hasMedia,
    city && (post => author(post)?.ipAddr.split(' ')[1] === city),
    gameId && (post => post.gameId === gameId),
    status && (post => !!post.question && wendaStatus(post.question, world.clock.now()) === status),
    topic && (post => post.topicList.includes(topic)),
    kind && (post => post.dataType === kind),
    guideType && (post => post.guide?.type.strategyTypeId === guideType),
    gamerIds.length && (post => gamerIds.includes(post.gamerId)),
    sex && (post => author(post)?.sex === sex),
  ]
  return all.filter((one): one is PostFilter => typeof one === 'function')
}

/** The posts that match a list request, in order. */
export function postsOf(world: World, me: Gamer | undefined, input: Input<PostPageQuery>): Post[] {
  const scene = input.text('scene')
  const order = input.text('orderBy') || 'new'
  if (!Object.hasOwn(scenes, scene)) throw new Refusal('param.error', '没有这个列表')
  if (order !== 'new' && order !== 'hot') throw new Refusal('param.error', '没有这种排序')

  const { likes } = world.community
  const posts = world.community[input.text('dataType') === 'game_strategy' ? 'guides' : 'posts']
  const keep = [scenes[scene as PostScene]({ world, me, input }), ...filters({ world, me, input })]
  const found = posts.filter(post => keep.every(fits => fits(post)))
  const heat = (post: Post) => post.earlierLikes + likes.of(post.postId).size + post.commentNum * 5
  return order === 'hot' ? found.sort((a, b) => heat(b) - heat(a)) : found
}
