import { http } from '@/utils/network/http'

interface Invitation {
  groupId: string
  imRoomId: string
  isGroupLeaderInvite: boolean
  groupInviteRecordId: string
}

/** Joins if the invitation is enough for that. Resolves to the chat group to open; to nothing if the user has to apply. */
export async function acceptInvitation({ groupId, imRoomId, isGroupLeaderInvite, groupInviteRecordId }: Invitation) {
  if (!(await http.get('/group/canJoinGroup/:groupId', { groupId })).data) return undefined
  if ((await http.get('/group/isMemberOfGroup/:groupId', { groupId })).data) return imRoomId
  if (!isGroupLeaderInvite) return undefined
  return (await http.post('/group/apply/approveGroupLeaderJoin/:groupInviteRecordId', { groupInviteRecordId })).data
}
