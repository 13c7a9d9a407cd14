/*
 * Checks what reaches a gamer's inbox: the counters for likes, comments, visits and fans, the
 * lists behind them, and system notifications. Most tests let a reader act on an author's post and
 * then look at the author's side, through the API or directly in the world. The last two follow a
 * withdrawal and a join request from the event to the notice it leaves.
 */
import { expect, it } from 'vitest'
import { chatUser, NOTICES } from '../../chat/users'
import { openSandbox } from '../../openSandbox'

const FIRST = { pageNum: 1 }
const ALL = { ...FIRST, notifyType: '' } as const

function openPost() {
  const { world, as } = openSandbox()
  // Ids of equal length compare as strings in number order, so the author comes after 20010 and
  // can never be the reader 20007.
  const { postId, gamerId } = world.community.posts.find(({ gamerId, redPacket }) => gamerId > '20010' && !redPacket)!
  // A function, because the counters must be read afresh after each step.
  const unread = () => world.notices.unreadOf(gamerId)
  return { world, postId, gamerId, unread, author: as(gamerId), reader: as('20007') }
}

it('counts a like once, takes an unread one back, and clears the counter when the list is read', async () => {
  const { world, postId, unread, author, reader } = openPost()
  const like = () => reader.post('/post/clickPostThumbsUp', { blogPostId: postId })
  // The reader may like this post from the start; removing that makes the next click a new like.
  world.community.likes.remove(postId, '20007')
  await like()
  await like()
  expect(unread().thumbsUpMeNumber).toBe(1)
  // The author has not read the list yet, so taking the like back also lowers the counter.
  await reader.post('/post/cancelPostThumbsUp', { blogPostId: postId })
  expect(unread().thumbsUpMeNumber).toBe(0)

  await like()
  // Reading the list is what clears the counter, while the like itself stays listed.
  const { data } = await author.post('/post/pagedThumbsUpToMyList', FIRST)
  expect(data).toMatchObject([{ gamerId: '20007', postId, type: 'P' }])
  expect(unread().thumbsUpMeNumber).toBe(0)
})

it('tells each addressee of a thread, and withholds what was deleted', async () => {
  const { postId, author, reader } = openPost()
  const listOf = async (api: typeof author) => (await api.post('/postComment/pagedCommentReplyToMyList', FIRST)).data
  const { postCommentId } = (await reader.post('/postComment/comment', { postId, type: 'C', content: '问' })).data!
  // The question is addressed to the author and the answer to the reader, so one thread puts one
  // row in each list.
  await author.post('/postComment/comment', { postId, type: 'R', content: '答', replyToCommentId: postCommentId })
  expect(await listOf(author)).toMatchObject([{ type: 'C', postCommentId, content: '问' }])
  expect(await listOf(reader)).toMatchObject([{ type: 'R', topCommentId: postCommentId, replyToContent: '问' }])

  await author.get('/post/deletePost/:postId', { postId })
  // The row outlives the post but loses its text, with isPostDel giving the reason.
  expect(await listOf(reader)).toMatchObject([{ isPostDel: true, isContentExpired: false, content: '' }])
})

it('counts nothing that a blocked gamer does', async () => {
  const { world, postId, gamerId, unread, author, reader } = openPost()
  // Blocking comes first, so the like, comment, visit and follow below are all made by a gamer who
  // is already blocked.
  await author.post('/gamer/addBlacklist/:gamerId', { gamerId: '20007' })
  world.community.likes.remove(postId, '20007')
  await reader.post('/post/clickPostThumbsUp', { blogPostId: postId })
  await reader.post('/postComment/comment', { postId, type: 'C', content: '在吗' })
  await reader.post('/gamer/getPersonalHomePageGamerInfo', { targetGamerId: gamerId })
  // An existing follow would make the next one a repeat, and the zero for new fans would prove
  // nothing.
  world.community.follows.remove('20007', gamerId)
  await reader.post('/relation/followGamer', { gamerTargetId: gamerId })
  expect(unread()).toEqual({ thumbsUpMeNumber: 0, replyCommentNumber: 0, visitorNumber: 0, newFansNumber: 0 })
})

it('lists a blocked gamer neither as a fan nor as a friend', async () => {
  const { gamerId, author, reader } = openPost()
  const isListed = async () => [
    (await author.post('/relation/getMyFansList', FIRST)).data!.some(fan => fan.gamerTargetId === '20007'),
    (await author.post('/relation/getMyFriendList', FIRST)).data!.some(friend => friend.gamerId === '20007'),
  ]
  await reader.post('/relation/followGamer', { gamerTargetId: gamerId })
  // Following each other is what makes the two friends, so both lists are seen to hold the reader
  // before the block.
  await author.post('/relation/followGamer', { gamerTargetId: '20007' })
  expect(await isListed()).toEqual([true, true])
  await author.post('/gamer/addBlacklist/:gamerId', { gamerId: '20007' })
  expect(await isListed()).toEqual([false, false])
})

it('leaves a withdrawal in the notifications and the message tab of its owner only', async () => {
  const { world, as } = openSandbox()
  const seller = as('20002')
  const points = async () => (await seller.get('/notify/getMyServiceUnReadNotify')).data
  const { id } = world.withdrawals.apply('20002', world.withdrawals.payoutAccountOf('20002')!.halvenaId, 100_00)
  // The notification tested below is about the payment, which staff make after the seller has
  // applied.
  world.staff.act('withdrawal', id, 'pay')

  const { data } = await seller.post('/notify/getNotifys', { ...FIRST, notifyType: 'wallet' })
  const { notifyId, title, url } = data![0]!
  expect([title, url]).toEqual(['提现成功', `/pagesWallet/withdrawalRecordDetail?id=${id}`])
  // The notice must also bring its conversation to the top of the seller's chat list.
  expect(world.chat.conversationsOf(chatUser('20002'))[0]).toMatchObject({
    conversationID: `C2C${NOTICES}`,
    unreadCount: 2,
  })

  // Another gamer marking the notice as read must not change the owner's count, which stays at 2
  // until the owner does it and then drops to 1.
  await as('20007').get('/notify/isRead/:notifyId', { notifyId })
  expect(await points()).toMatchObject({ walletRedPoint: 2 })
  await seller.get('/notify/isRead/:notifyId', { notifyId })
  expect(await points()).toMatchObject({ walletRedPoint: 1 })
})

it('lets only the manager decide a join request, once and in time', async () => {
  const { world, as } = openSandbox()
  const [manager, applicant] = [as('20001'), as('20005')]
  const { data } = await manager.post('/notify/getNotifys', { ...FIRST, notifyType: 'group' })
  // Notifications come newest first, so these are the requests made 30 seconds, 3 hours and 8 days
  // before the start. The last is past its seven days.
  const [pending, other, expired] = data!.map(({ customId }) => customId!) as [string, string, string]
  const accept = async (api: typeof manager, groupJoinApplyId: string) =>
    (await api.post('/group/apply/acceptJoin', { groupJoinApplyId, isPass: true })).code

  // The applicant is not the manager, so the request is not found and stays pending for the calls
  // below.
  expect(await accept(applicant, pending)).toMatch(/not_found/)
  expect(await accept(manager, expired)).toBe('group.apply.decided')
  expect(await accept(manager, pending)).toBe('succ')
  expect(await accept(manager, pending)).toBe('group.apply.decided')

  // The welcome is the applicant's newest notice and carries the group's id, not that of the
  // request.
  const [told] = (await applicant.post('/notify/getNotifys', ALL)).data!
  expect(told).toMatchObject({ url: 'apply_join_group_pass', customId: 'weekend', isNotify: false })
  expect((await applicant.get('/group/isMemberOfGroupByImRoomId/:imRoomId', { imRoomId: 'weekend' })).data).toBe(true)

  // The other request is still pending, so the refusal can come only from the manager no longer
  // being in the group.
  world.chat.removeMember('weekend', chatUser('20001'))
  expect(await accept(manager, other)).toBe('group.apply.notMember')
})
