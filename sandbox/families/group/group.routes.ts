/*
 * Lets gamers list their groups, ask about membership, accept a leader's invitation and decide
 * requests to join. Membership itself is held by the chat, while invitations and requests live in
 * areas of their own. Gamer ids therefore pass through chatUser before the chat is asked about
 * them.
 */
import type { GroupApi, GroupJoinApply, MyGroupRow } from '../../../src/api/group'
import type { Group } from '../../chat/rooms'
import { chatUser } from '../../chat/users'
import { checkRealName } from '../../market/eligibility'
import { paged } from '../../paging'
import { notFound } from '../../reply'
import { serve } from '../../routes'

/**
 * A missing avatar stays as it is instead of turning into a bare '/res/' path.
 */
const toRow = ({ groupID, avatar, name }: Group): MyGroupRow => ({
  imRoomId: groupID,
  avatar: avatar && `/res/${avatar}`,
  name,
})

/** A group has the same id here and in the chat. */
export default serve<GroupApi>(({ world }) => {
  const { chat, groupInvites, joinRequests, gamers } = world

  function mustGroup(groupId: string) {
    // chat.group throws for a group it cannot find; the catch turns that into a not-found reply.
    try {
      return chat.group(groupId)
    } catch {
      throw notFound('群聊不存在')
    }
  }
  // Going through mustGroup means that an unknown group is refused, not answered with false.
  const isMember = (groupId: string, gamerId: string) => mustGroup(groupId).memberships.has(chatUser(gamerId))

  return {
    'POST /group/getGamerCreateAndJoinGroupInfoList': ({ me, input }) => {
      // A service group belongs to its order; nobody created or joined it.
      const own = chat.groupsOf(chatUser(me.gamerId)).filter(group => !group.isManaged)
      return paged(input, own, 'groupID', toRow)
    },

    'GET /group/canJoinGroup/:groupId': ({ me: { gamerId }, input }) => {
      const groupId = input.must('groupId')
      const isInvited = [...groupInvites.open.values()].some(one => one.groupId === groupId && one.gamerId === gamerId)
      // Any one of membership, an open group or a pending invitation is enough. An invitation is
      // tied to both the group and the gamer.
      return isMember(groupId, gamerId) || mustGroup(groupId).group!.isOpen || isInvited
    },
    'GET /group/isMemberOfGroup/:groupId': ({ me, input }) => isMember(input.must('groupId'), me.gamerId),

    'POST /group/apply/approveGroupLeaderJoin/:groupInviteRecordId': ({ me, input }) => {
      const id = input.must('groupInviteRecordId')
      const invitation = groupInvites.open.get(id)
      // An unknown or used id gives undefined, which equals no gamer id, so it is refused in the
      // same words as an invitation meant for somebody else.
      if (invitation?.gamerId !== me.gamerId) throw notFound('邀请已失效')
      // This comes before any change, so a gamer stopped here keeps the invitation and can accept
      // it later.
      checkRealName(world, me.gamerId)
      const { groupId } = invitation
      const userID = chatUser(me.gamerId)
      // Someone who has joined in the meantime is not added or announced again, but the invitation
      // is still used up and the group id returned.
      if (!isMember(groupId, me.gamerId)) {
        chat.addMember(groupId, userID)
        chat.tip(chat.group(groupId), `${me.nickName} 加入群聊`, [userID])
      }
      groupInvites.open.delete(id)
      return groupId
    },

    'GET /group/isMemberOfGroupByImRoomId/:imRoomId': ({ me, input }) =>
      chat.isMember(input.must('imRoomId'), chatUser(me.gamerId)),

    'GET /group/getGroupJoinApplyForNotify/:customId': ({ me, input }): GroupJoinApply => {
      // The caller must be the manager who decides; the gamerId taken from the request is the
      // applicant's, whose name and avatar are shown.
      const { id, gamerId, groupName, reason, status } = joinRequests.must(input.must('customId'), me.gamerId)
      const { avatar, nickName } = gamers.get(gamerId)!
      return {
        groupJoinApplyId: id,
        applyGamerAvatar: avatar,
        applyGamerName: nickName,
        groupName,
        applyReason: reason,
        applyStatus: status,
      }
    },
    'POST /group/apply/acceptJoin': ({ me, input }) =>
      joinRequests.accept(joinRequests.must(input.must('groupJoinApplyId'), me.gamerId)),
    'POST /group/apply/rejectJoin': ({ me, input }) =>
      joinRequests.reject(joinRequests.must(input.must('groupJoinApplyId'), me.gamerId)),
  }
})
