// @vitest-environment node
import { expect, test } from 'vitest'
import { openSandbox } from './openSandbox'
import { FIRST } from './world/accounts'

const OTHER = '13800000002'
const guide = { birthday: '1998-3-7', sex: 'F', gameIdList: ['1003'], tagList: ['101', '203'] }

test('the first-run guide is saved whole', async () => {
  const { player, world } = openSandbox()
  expect(await player(OTHER).post('/gamer/updateGamerBaseInfoForGuidePage', guide)).toMatchObject({ code: 'succ' })
  expect(world.gamerByTel(OTHER)).toMatchObject({
    birthday: '1998-3-7',
    sex: 'F',
    likeGameId: '1003',
    tagIds: ['101', '203'],
  })
})

test('another game in the game tab is there after the next login, and leaves the favourite game alone', async () => {
  const { player, world } = openSandbox()
  const api = player(OTHER)
  const { likeGameId } = world.gamerByTel(OTHER)!
  await api.post('/gamer/chooseDefaultLikeGame', { defaultLikeGameId: '1006' })
  expect((await api.get('/gamer/reLogin?:now', { now: 1 })).data?.user).toMatchObject({
    likeGameId,
    gameInfo: { gameId: '1006' },
  })
})

test.each([
  [{ birthday: '2001-2-30' }, '请选择正确的生日'],
  [{ birthday: `${new Date().getFullYear() + 1}-1-1` }, '请选择正确的生日'],
  [{ sex: 'X' }, '请选择性别'],
  [{ gameIdList: ['constructor'] }, '请选择您的本命游戏'],
  [{ tagList: ['101', '102', '103', '104', '105', '106'] }, '请选择1至5个标签'],
  [{ tagList: { length: 1 } }, '请选择1至5个标签'],
])('the guide refuses %o', async (wrong, message) => {
  const { player, world } = openSandbox()
  const before = { ...world.gamerByTel(OTHER) }
  expect(await player(OTHER).send('POST /gamer/updateGamerBaseInfoForGuidePage', { ...guide, ...wrong })).toEqual({
    code: 'param.error',
    message,
  })
  expect(world.gamerByTel(OTHER)).toEqual(before)
})

test('the member programme is linked by an SMS code, if it knows the phone number', async () => {
  const { player, sms } = openSandbox()
  for (const [tel, code] of [
    [OTHER, 'succ'],
    ['13800000038', 'mvOpenIdIsNull'],
  ] as const) {
    const api = player(tel)
    expect(await api.get('/morvane/member/getMyMemberInfo')).toMatchObject({ code: 'mv_bind_require' })
    const { data: smsToken = '' } = await api.get('/gamerCenter/sendOldTelSms')
    expect(await api.post('/gamerCenter/mvBindGamer', { smsToken, smsCode: sms.codeFor(tel)! })).toMatchObject({ code })
    expect(await api.post('/gamerCenter/getGamerIdentityInfo', { isConnectMv: true })).toMatchObject({
      data: { isConnectMv: code === 'succ' },
    })
  }
})

test('an in-app purchase receipt is credited once, and to one gamer', async () => {
  const { player, payments, world } = openSandbox()
  const { transactionIdentifier: transactionId, transactionReceipt: iosReceiptData } =
    payments.buyFromApple('coins.300')
  const verify = async (tel: string, receipt: string = iosReceiptData) =>
    (
      await player(tel).post('/vcoin/applePayVerify', {
        iosReceiptDataList: [{ iosReceiptData: receipt, transactionId }],
      })
    ).data
  const before = world.ledger.coins(world.gamerByTel(FIRST)!.gamerId)
  expect([await verify(FIRST, 'forged'), await verify(FIRST), await verify(FIRST), await verify(OTHER)]).toEqual([
    [],
    [transactionId],
    [transactionId],
    [],
  ])
  expect(world.ledger.coins(world.gamerByTel(FIRST)!.gamerId)).toBe(before + 300_00)
})

test('a frozen account is notified at its next page view', async () => {
  const { player, world } = openSandbox()
  const api = player(OTHER)
  world.accounts.get(world.gamerByTel(OTHER)!.gamerId)!.frozen = { reason: '广告', until: '2030-01-01' }
  expect(await api.send('POST /visit/newPv', { pagePath: '/pages/post/post' })).toMatchObject({
    data: { isFrozen: true, blacklistReason: '广告', expireDt: '2030-01-01' },
  })
})

test("a like and a follow reach the other gamer's app, each once", async () => {
  const { player, world } = openSandbox()
  const author = world.gamerByTel(FIRST)!
  const received: unknown[] = []
  world.notices.listen((gamerId, notice) => {
    if (gamerId === author.gamerId) received.push(notice)
  })
  const api = player('13800000003')
  const post = world.community.posts.find(({ gamerId }) => gamerId === author.gamerId)!
  for (let i = 0; i < 2; i++) {
    await api.post('/post/clickPostThumbsUp', { blogPostId: post.postId })
    await api.post('/relation/followGamer', { gamerTargetId: author.gamerId })
  }
  const counts = { visitorNumber: 2, replyCommentNumber: 0, thumbsUpMeNumber: 1, newFansNumber: 1 }
  expect(received).toHaveLength(2)
  expect(received.at(-1)).toEqual({ businessID: 'notify_unread_msgv2', myUnReadMsgNotify: counts })
  expect(await player(FIRST).get('/notify/getMyUnReadMsgNotify')).toMatchObject({ data: counts })
})
