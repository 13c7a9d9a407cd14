import type { PostApi } from '../../../src/api/post'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { World } from '../../world'
import type { Post } from '../../world/community'
import { posterCopy } from '../../world/community/pictures'
import { win } from '../../world/community/redPackets'
import { postsOf } from './feeds'
import { drawRow, withGuests } from './guests'

function mustPost({ community }: World, postId: string): Post {
  const post = community.posts.find(one => one.postId === postId)
  if (!post) throw new Refusal('post.getPost.postNotFound', '动态不存在或已被删除')
  return post
}

/** Post lists, likes, and the end of a post. */
export default serve<PostApi>(({ world, notices }) => {
  const { community } = world

  return {
    'POST /post/pageQueryPosts': {
      public: ({ me, input }) => {
        const rows = withGuests(input.text('scene'), postsOf(world, me, input))
        return paged(input, rows, 'postId', row => drawRow(world, row, me))
      },
    },

    // Said twice it still counts once, so that a call whose answer was lost can be repeated.
    'POST /post/clickPostThumbsUp': ({ me: { gamerId }, input }) => {
      const { postId, redPacket, gamerId: author } = mustPost(world, input.must('blogPostId'))
      if (author !== gamerId && !community.likes.has(postId, gamerId)) notices.count(author, 'thumbsUpMeNumber')
      community.likes.add(postId, gamerId)
      const amount = redPacket?.setting.receiveType === 'DZ' ? win(redPacket, world.clock.now(), gamerId) : undefined
      if (!redPacket || amount === undefined) return {}
      return { openVcoinRedpacketResult: { amount, redPacketId: redPacket.redPacketId } }
    },
    'POST /post/cancelPostThumbsUp': ({ me, input }) => {
      community.likes.remove(mustPost(world, input.must('blogPostId')).postId, me.gamerId)
    },

    'GET /post/deletePost/:postId': ({ me: { gamerId }, input }) => {
      const post = mustPost(world, input.text('postId'))
      if (post.gamerId !== gamerId) throw new Refusal('post.deletePost.notAuthor', '只能删除自己发布的内容')
      community.posts.splice(community.posts.indexOf(post), 1)
      // Coins that nobody has won go back to their owner.
      post.redPacket?.hold.back()
      post.question?.bounty.back()
    },

    // Somebody unknown is taken for a visitor of the biggest city.
    'GET /post/getCity': { public: ({ me }) => me?.ipAddr.split(' ')[1] ?? '上海' },
    'GET /wenda/listQuerySection': {
      public: () => [...world.games.values()].map(({ gameId, name, logo }) => ({ gameId, name, logo })),
    },

    // Posters of linked videos: only those we hold a copy of, never an address that somebody sent.
    'GET /image_forward/': {
      public: ({ input }) => {
        const copy = posterCopy(input.text('path'))
        if (!copy) throw new Refusal('image.notFound', '图片不存在')
        return new Response(null, { status: 302, headers: { location: `/res/${copy}` } })
      },
    },
  }
})
