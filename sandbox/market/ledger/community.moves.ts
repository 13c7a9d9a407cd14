import { Refusal } from '../../reply'
import type { Post } from '../../world/community'
import { adoptAnswer, tipAuthor, wendaStatus } from '../../world/community/bounties'
import type { Move, MovesOf } from '../randomPlay/game'
import { shareStatus, totalOf } from '../shares'

/** For operations that are called without a route. */
async function attempt(operation: () => void) {
  try {
    operation()
    return { code: 'succ' }
  } catch (error) {
    if (error instanceof Refusal) return error
    throw error
  }
}

/** The money in posts: red packets, bounties and tips. */
const movesOf: MovesOf = ({ sandbox: { world }, random, buyers, as, recent, spoil }) => {
  const { clock, community } = world
  /** Deleted ones too. */
  const posts: Post[] = []
  const isListed = (post: Post) => community.posts.includes(post)
  const coins = () => String(random.between(1, 2000) / 100)

  async function publish(endpoint: 'POST /post/publishPost' | 'POST /wenda/publishWenda', more: object) {
    const result = await as(random.one(buyers)).send(endpoint, {
      title: '标题',
      content: '正文',
      gameId: '1001',
      ...more,
    })
    if (result.data) posts.push(community.posts[0]!)
    return result
  }
  const onPost =
    (call: (post: Post, readerId: string) => ReturnType<Move>): Move =>
    () => {
      const post = recent(posts.filter(isListed))
      return post && call(post, random.one(buyers))
    }
  const statusOf = ({ redPacket, question }: Post) =>
    redPacket ? shareStatus(redPacket, clock.now()) : question ? wendaStatus(question, clock.now()) : 'plain'

  function heldFor(post: Post) {
    if (!isListed(post)) return 0
    if (statusOf(post) === 'wait_receive') return totalOf(post.redPacket!.shares)
    return statusOf(post) === 'pending' ? post.question!.bounty.amount : 0
  }

  return {
    moves: {
      redPacket: [
        2,
        () =>
          publish('POST /post/publishPost', {
            isAcceptBounty: true,
            RP: spoil({
              type: random.one(['SQ', 'PT']),
              receiveType: 'DZ',
              unitAmount: coins(),
              totalAmount: coins(),
              quantity: random.between(1, 4),
            }),
          }),
      ],
      question: [2, () => publish('POST /wenda/publishWenda', spoil({ rewardAmount: coins() }))],
      like: [5, onPost(({ postId }, readerId) => as(readerId).post('/post/clickPostThumbsUp', { blogPostId: postId }))],
      remove: [2, onPost(({ postId }, readerId) => as(readerId).get('/post/deletePost/:postId', { postId }))],
      adopt: [
        2,
        onPost((post, gamerId) => attempt(() => adoptAnswer(world, post.gamerId, post, { gamerId, content: '' }))),
      ],
      tip: [1, onPost((post, readerId) => attempt(() => tipAuthor(world, readerId, post, random.between(1, 500_00))))],
    },
    goals: ['wait_receive', 'all_received', 'expires', 'pending', 'resolved', 'expired'],
    reached: () => posts.map(statusOf),
    snapshot: () => [community.posts.length, posts.map(statusOf)],
    audit: () =>
      posts
        .filter(post => ((post.redPacket?.hold ?? post.question?.bounty)?.left() ?? 0) !== heldFor(post))
        .map(post => `post ${post.postId} is ${statusOf(post)} with the wrong amount held`),
  }
}

export default movesOf
