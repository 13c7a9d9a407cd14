/*
 * Checks invitations and the list of one's own groups through the API. Both tests use an
 * invitation that is already open when the sandbox starts, made out to the gamer FIRST for the
 * group 'rookies'.
 */
import { expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'
import { FIRST, SELLER } from '../../world/accounts'

test("a leader's invitation lets in the one who was invited, once", async () => {
  const { world, player } = openSandbox()
  const [invited, stranger] = [player(FIRST), player(SELLER)]
  const group = { groupId: 'rookies' }
  const invitation = { groupInviteRecordId: [...world.groupInvites.open.keys()][0]! }
  const accept = (caller: typeof invited) =>
    caller.post('/group/apply/approveGroupLeaderJoin/:groupInviteRecordId', invitation)

  // The group is not open to all, and the stranger has no invitation to it.
  expect(await stranger.get('/group/canJoinGroup/:groupId', group)).toMatchObject({ data: false })
  // A refused attempt must not use up the invitation, as the invited gamer accepts the same one
  // below.
  expect(await accept(stranger)).toMatchObject({ code: 'data_not_found' })
  expect(await invited.get('/group/canJoinGroup/:groupId', { groupId: 'none' })).toMatchObject({
    code: 'data_not_found',
  })

  expect(await accept(invited)).toMatchObject({ data: 'rookies' })
  expect(await invited.get('/group/isMemberOfGroup/:groupId', group)).toMatchObject({ data: true })
  // The invitation was removed when accepted, so a repeat is not found even though the gamer is
  // now a member.
  expect(await accept(invited)).toMatchObject({ code: 'data_not_found' })
})

test('my groups are those I am a member of, without service groups', async () => {
  const { world, player } = openSandbox()
  const me = player(FIRST)
  const mine = async () =>
    (await me.post('/group/getGamerCreateAndJoinGroupInfoList', { pageNum: 1 })).data!.map(row => row.imRoomId)
  // An exact comparison, so a service group in the answer would fail it.
  expect(await mine()).toEqual(['weekend', 'square', 'redPackets'])

  const groupInviteRecordId = [...world.groupInvites.open.keys()][0]!
  await me.post('/group/apply/approveGroupLeaderJoin/:groupInviteRecordId', { groupInviteRecordId })
  expect(await mine()).toContain('rookies')
})
