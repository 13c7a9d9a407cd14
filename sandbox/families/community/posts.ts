import type { ThumbsUpResult } from '../../../src/api/post'
import type { Family } from '../../app'
import { readInput as input } from '../../input'
import { paged } from '../../paging'
import { mustLogin, ok, Refusal, type Envelope } from '../../reply'
import type { World } from '../../world'
import type { Post } from '../../world/community'
import { win } from '../../world/community/redPackets'
import { earn } from './coins'
import { postsOf } from './feeds'
import { drawRow, withGuests } from './guests'

const flat = <Data>({ data, extra }: Envelope<Data>) => ({ ...ok(data), ...extra })

function mustPost({ community }: World, postId: string): Post {
  const post = community.posts.find(one => one.postId === postId)
  if (!post) throw new Refusal('post.getPost.postNotFound', '动态不存在或已被删除')
  return post
}

/** Post lists, likes, and the end of a post. */
export const posts: Family = (api, { world, notices }) => {
  const { community } = world

  api.post('/post/pageQueryPosts', async c => {
    const [me, asked] = [c.get('me'), await input(c)]
    return c.json(
      flat(
        paged(asked, withGuests(asked.text('scene'), postsOf(world, me, asked)), 'postId', row =>
          drawRow(world, row, me),
        ),
      ),
    )
  })

  // Said twice it still counts once, so that a call whose answer was lost can be repeated.
  api.post('/post/clickPostThumbsUp', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    const { postId, redPacket, gamerId: author } = mustPost(world, (await input(c)).must('blogPostId'))
    if (author !== gamerId && !community.likes.has(postId, gamerId)) notices.count(author, 'thumbsUpMeNumber')
    community.likes.add(postId, gamerId)
    const amount = redPacket?.setting.receiveType === 'DZ' ? win(redPacket, gamerId) : undefined
    if (!redPacket || amount === undefined) return c.json(ok<ThumbsUpResult>({}))
    earn(world, gamerId, amount)
    return c.json(ok<ThumbsUpResult>({ openVcoinRedpacketResult: { amount, redPacketId: redPacket.redPacketId } }))
  })
  api.post('/post/cancelPostThumbsUp', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    community.likes.remove(mustPost(world, (await input(c)).must('blogPostId')).postId, gamerId)
    return c.json(ok())
  })

  api.get('/post/deletePost/:postId', c => {
    const { gamerId } = mustLogin(c.get('me'))
    const post = mustPost(world, c.req.param('postId'))
    if (post.gamerId !== gamerId) throw new Refusal('post.deletePost.notAuthor', '只能删除自己发布的内容')
    community.posts.splice(community.posts.indexOf(post), 1)
    // Coins that nobody has won go back to their owner.
    const unclaimed = (post.redPacket?.shares.reduce((sum, share) => sum + share, 0) ?? 0) / 100
    earn(world, gamerId, unclaimed + (post.question?.adopted ? 0 : (post.question?.rewardAmount ?? 0)))
    return c.json(ok())
  })
}
