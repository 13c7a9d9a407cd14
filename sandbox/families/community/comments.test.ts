import { expect, test } from 'vitest'
import type { PostCommentBody } from '../../../src/api/postComment'
import { openCommunity } from './openCommunity'

const { world, people, visitor, player } = openCommunity()
const [asker, helper, stranger] = [player(0), player(4), player(8)]
const [askerId, helperId] = [people[0]!.gamerId, people[4]!.gamerId]

const commentsOf = (postId: string, caller = visitor) =>
  caller.post('/postComment/pagePostCommentForPostDetail', { postId, pageNum: 1, pageSize: 500 })
const repliesOf = (topPostCommentId: string) =>
  visitor.post('/postComment/pagePostCommentForTopComment', { topPostCommentId, pageNum: 1, pageSize: 500 })
const detailOf = async (postId: string) => (await visitor.get('/post/getPostDetailInfoById/:postId', { postId })).data!
const say = async (caller: typeof visitor, postId: string, more: Partial<PostCommentBody> = {}) =>
  (await caller.post('/postComment/comment', { postId, type: 'C', content: '试试这样', ...more })).data!
const ask = async (rewardAmount = 0) =>
  (await asker.post('/wenda/publishWenda', { title: '怎么过？', content: '', gameId: '1001', rewardAmount })).data!

test('every seeded post has the comments that its card counts, and the adopted answer that its card shows', async () => {
  for (const { postId } of [...world.community.posts, ...world.community.guides]) {
    const { commentNum, wendaAdoptComment } = await detailOf(postId)
    const { total, data = [] } = await commentsOf(postId)
    expect(total).toBe(commentNum)
    expect(data.findLastIndex(row => row.isAdopt)).toBe(wendaAdoptComment ? 0 : -1)
    if (wendaAdoptComment)
      expect(data[0]).toMatchObject({ gamerNickName: wendaAdoptComment.gamerName, content: wendaAdoptComment.content })
  }
}, 30_000)

test('whoever registers today has written none of the old comments', () => {
  const { world } = openCommunity(50)
  const { gamerId } = world.register('13900000001')
  const authors = world.community.posts.flatMap(post =>
    world.comments.of(post).flatMap(top => [top, ...top.replies].map(comment => comment.gamerId)),
  )
  expect(authors).not.toContain(gamerId)
})

test('a thread: replies name their target, notify its author, and are deleted with their top comment', async () => {
  const postId = await ask()
  const top = await say(helper, postId)
  const reply = await say(asker, postId, { type: 'R', replyToCommentId: top.postCommentId })
  await say(stranger, postId, { type: 'S', replyToCommentId: reply.postCommentId })

  expect((await repliesOf(top.postCommentId)).data).toMatchObject([
    { type: 'R', isPostCreator: true },
    { type: 'S', replyToGamerNickName: people[0]!.nickName },
  ])
  expect((await commentsOf(postId)).data).toMatchObject([{ replyPostCommentNum: 2, replyPostComment: [{ type: 'S' }] }])
  expect((await detailOf(postId)).commentNum).toBe(1)
  expect([askerId, helperId].map(id => world.notices.unreadOf(id).replyCommentNumber)).toEqual([2, 1])

  await helper.post('/postComment/gamerDeletePostComment', { postCommentId: top.postCommentId })
  expect((await detailOf(postId)).commentNum).toBe(0)
  expect(await say(helper, postId, { type: 'S', replyToCommentId: reply.postCommentId })).toBeUndefined()
})

test('a bounty is paid once, by the asker, to the author of the adopted answer', async () => {
  const postId = await ask(12.5)
  const { postCommentId } = await say(helper, postId)
  const before = world.ledger.coins(helperId)
  const titles = world.titles.awardsOf(helperId).length
  const canAdopt = async (caller: typeof visitor) => (await commentsOf(postId, caller)).data![0]!.isShowAdoptButton
  const adopt = async (caller: typeof visitor) =>
    (await caller.post('/wenda/adoptComment', { postId, postCommentId })).code

  expect([await canAdopt(asker), await canAdopt(helper)]).toEqual([true, false])
  expect([await adopt(helper), await adopt(asker), await adopt(asker)]).toEqual([
    'wenda.notAuthor',
    'succ',
    'wenda.closed',
  ])
  expect(world.ledger.coins(helperId) - before).toBe(12_50)
  expect(world.titles.awardsOf(helperId)).toHaveLength(titles + 1)
  expect((await commentsOf(postId, asker)).data).toMatchObject([
    { isAdopt: true, rewardAmount: 12.5, isShowAdoptButton: false },
  ])
  expect((await helper.post('/postComment/gamerDeletePostComment', { postCommentId })).code).toBe('postComment.adopted')
  expect(world.ledger.audit()).toEqual([])
})

test('a red packet for comments pays a top comment once, and no reply', async () => {
  const RP = { type: 'PT', unitAmount: '2', totalAmount: '', quantity: '5', receiveType: 'PL' } as const
  const postId = (await asker.post('/post/publishPost', { title: '', content: '发红包', RP })).data!
  const first = await say(helper, postId)
  const reply = await say(stranger, postId, { type: 'R', replyToCommentId: first.postCommentId })
  const second = await say(helper, postId)
  expect([first, reply, second].map(one => one.openVcoinRedpacketResult?.amount)).toEqual([2, undefined, undefined])
})

test('tips move coins, a repeated one only once, and a tipper is listed once', async () => {
  const postId = (await helper.post('/post/publishPost', { title: '', content: '求打赏', isAcceptBounty: true })).data!
  const before = world.ledger.coins(helperId)
  const tips = [{ amount: 1 }, { amount: 10.1, requestId: 1 }, { amount: 10.1, requestId: 1 }]
  for (const tip of tips) expect((await asker.post('/post/bounty/createBounty', { postId, ...tip })).code).toBe('succ')
  expect(world.ledger.coins(helperId) - before).toBe(11_10)
  expect(world.ledger.bill(helperId, 'coins')[0]).toMatchObject({ type: '动态打赏', summary: '求打赏' })
  expect((await visitor.get('/post/bounty/getPostBounties/:postId', { postId })).data).toMatchObject([
    { tippezAvuzeId: askerId },
  ])
})

const postId = await ask(5)
const { postCommentId } = await say(asker, postId)
const elsewhere = (await commentsOf('50010')).data![0]!.postCommentId
const tipped = world.community.posts.find(post => post.isAcceptBounty && post.gamerId !== helperId)!.postId
const comment = { postId, type: 'C', content: '你好' }

test.each([
  ['POST /postComment/comment', { ...comment, content: ' \n' }, '请输入内容'],
  ['POST /postComment/comment', { ...comment, content: '字'.repeat(1001) }, '评论不能超过1000个字哦'],
  ['POST /postComment/comment', { ...comment, content: '看 https://a.example' }, '请先完成实名认证'],
  ['POST /postComment/comment', { ...comment, type: 'R', replyToCommentId: elsewhere }, '评论不存在或已被删除'],
  ['POST /postComment/comment', { ...comment, postId: '50010', commentImg: 'img/a.png' }, '只有回答可以带图片'],
  ['POST /postComment/comment', { ...comment, commentImg: '//example.com/a.png' }, '文件不存在，请重新上传'],
  ['POST /postComment/gamerDeletePostComment', { postCommentId }, '只能删除自己的评论'],
  ['POST /wenda/adoptComment', { postId, postCommentId: elsewhere }, '评论不存在或已被删除'],
  ['POST /post/bounty/createBounty', { postId, amount: 1 }, '作者未开启打赏'],
  ['POST /post/bounty/createBounty', { postId: tipped, amount: 10.555 }, '请输入正确的金额'],
  ['POST /post/bounty/createBounty', { postId: tipped, amount: 99_999 }, expect.stringContaining('不足')],
] as const)('%s is refused and changes nothing: %#', async (endpoint, input, message) => {
  const state = async () => [world.ledger.bookingCount(), (await commentsOf(postId)).data]
  const before = await state()
  expect(await helper.send(endpoint, input)).toMatchObject({ message })
  expect(await state()).toEqual(before)
})

test('guides are listed by type, and in no feed', async () => {
  const list = async (query: object) =>
    (await visitor.post('/post/pageQueryPosts', { pageNum: 1, pageSize: 500, gameId: '1001', ...query })).data!
  expect(await list({ dataType: 'game_strategy', strategyTypeId: '2' })).toMatchObject([
    { strategyTypeName: '进阶技巧' },
  ])
  expect((await list({})).filter(row => row.dataType === 'game_strategy')).toEqual([])
})
