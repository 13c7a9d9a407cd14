import type { PageQuery } from './common'

export interface MyGroupRow {
  /** The group's id in the chat. */
  imRoomId: string
  /** An address, not a key on the image host. */
  avatar: string
  name: string
}

export interface GroupApi {
  'POST /group/getGamerCreateAndJoinGroupInfoList': { input: PageQuery; reply: MyGroupRow[] }
  /** False: the user has to apply. */
  'GET /group/canJoinGroup/:groupId': { reply: boolean }
  'GET /group/isMemberOfGroup/:groupId': { reply: boolean }
  /** Accepts the leader's invitation. Replies with the group's id in the chat. */
  'POST /group/apply/approveGroupLeaderJoin/:groupInviteRecordId': { reply: string }
}

declare module './contract' {
  interface Endpoints extends GroupApi {}
}
