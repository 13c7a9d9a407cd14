import type { PageQuery } from './common'

export interface MyGroupRow {
  /** The group's id in the chat. */
  imRoomId: string
  /** An address, not a key on the image host. */
  avatar: string
  name: string
}

/** Somebody's request to join a group that the user manages. */
export interface GroupJoinApply {
  groupJoinApplyId: string
  applyGamerAvatar: string
  applyGamerName: string
  groupName: string
  applyReason: string
  applyStatus: 'PENDING' | 'EXPIRE' | 'PASS' | 'REJECT'
}

export interface GroupApi {
  'POST /group/getGamerCreateAndJoinGroupInfoList': { input: PageQuery; reply: MyGroupRow[] }
  /** False: the user has to apply. */
  'GET /group/canJoinGroup/:groupId': { reply: boolean }
  'GET /group/isMemberOfGroup/:groupId': { reply: boolean }
  /** Accepts the leader's invitation. Replies with the group's id in the chat. */
  'POST /group/apply/approveGroupLeaderJoin/:groupInviteRecordId': { reply: string }
  'GET /group/isMemberOfGroupByImRoomId/:imRoomId': { reply: boolean }
  'GET /group/getGroupJoinApplyForNotify/:customId': { reply: GroupJoinApply }
  'POST /group/apply/acceptJoin': { input: { groupJoinApplyId: string; isPass: true } }
  'POST /group/apply/rejectJoin': { input: { groupJoinApplyId: string; isPass: false; rejectReason: string } }
}

declare module './contract' {
  interface Endpoints extends GroupApi {}
}
