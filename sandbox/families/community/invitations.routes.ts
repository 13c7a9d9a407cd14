import type { InvitationApi, InvitedReplier } from '../../../src/api/invitation'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { mustPost } from '../../world/community'
import { wendaStatus } from '../../world/community/bounties'
import { repliersFor } from '../../world/community/invitations.area'
import type { Post } from '../../world/community/posts'
import { invitationCard } from './invitationCard'

/** Anybody who is logged in may ask gamers to answer an open question. */
export default serve<InvitationApi>(({ world }) => {
  function lookUp(postId: string, me: Gamer) {
    const post = mustPost(world, postId)
    if (!post.question) throw new Refusal('wenda.notQuestion', '只有问答可以邀请回答')
    const isOpen = wendaStatus(post.question, world.clock.now()) === 'pending'
    const candidates = repliersFor(world, post).filter(
      ({ gamerId }) => gamerId !== me.gamerId && !world.community.blocks.has(me.gamerId, gamerId),
    )
    return { post, isOpen, candidates: isOpen ? candidates : [] }
  }

  function invite(post: Post, me: Gamer, gamerId: string) {
    if (world.invitations.has(post.postId, gamerId)) return
    world.invitations.add(post.postId, gamerId)
    if (!world.community.blocks.has(gamerId, me.gamerId))
      world.chat.sendCard({ from: me.gamerId, to: gamerId }, invitationCard(world, post), '[邀请回答]')
  }

  return {
    'GET /wenda/listQueryInvitedReplier/:postId': ({ me, input }) => {
      const postId = input.text('postId')
      return lookUp(postId, me).candidates.map(({ gamerId, avatar, nickName, signature }): InvitedReplier => ({
        gamerId,
        gamerAvatar: avatar,
        gamerName: nickName,
        signature,
        isInvited: world.invitations.has(postId, gamerId),
      }))
    },

    'POST /wenda/invitedReplier': ({ me, input }) => {
      const postId = input.must('postId')
      const { post, isOpen, candidates } = lookUp(postId, me)
      const gamerIds = input.list('gamerIdList')
      if (!isOpen) throw new Refusal('wenda.closed', '该问题已结束')
      if (!gamerIds.length) throw new Refusal('param.error', '请选择要邀请的玩家')
      if (!gamerIds.every(id => candidates.some(({ gamerId }) => gamerId === id)))
        throw new Refusal('wenda.notInvitable', '不能邀请该玩家')
      for (const gamerId of gamerIds) invite(post, me, gamerId)
    },
  }
})
