import { expect, test } from 'vitest'
import { openCommunity } from './openCommunity'

const all = { pageNum: 1, pageSize: 500 }

test('a follow shows in every row of that author, for the follower alone', async () => {
  const { people, player } = openCommunity()
  const [lonely, other] = [player(2), player(4)]
  const gamerTargetId = people[7]!.gamerId
  const follows = async (call: typeof lonely) => {
    const { data = [] } = await call.post('/post/pageQueryPosts', { ...all, gamerIds: [gamerTargetId] })
    return new Set(data.map(row => row.authorInfo?.isFollow))
  }
  expect(await lonely.post('/post/pageQueryPosts', { ...all, scene: 'homeFollowV2' })).toMatchObject({
    code: 'succ',
    data: [],
  })

  await lonely.post('/relation/followGamer', { gamerTargetId })
  expect([await follows(lonely), await follows(other)]).toEqual([new Set([true]), new Set([false])])
  expect((await lonely.get('/relation/listQueryHomeFollowGamerList')).data).toMatchObject({
    gamerList: [{ gamerId: gamerTargetId }],
    hasMore: false,
  })
  expect((await lonely.post('/post/pageQueryPosts', { ...all, scene: 'homeFollowV2' })).data!.length).toBeGreaterThan(0)

  await lonely.post('/relation/unfollowGamer', { gamerTargetId })
  expect(await follows(lonely)).toEqual(new Set([false]))
  expect(await lonely.post('/relation/followGamer', { gamerTargetId: people[2]!.gamerId })).toMatchObject({
    message: '不能关注自己',
  })
})

test("a blocked gamer is hidden from the blocker's lists until followed again", async () => {
  const { people, player } = openCommunity()
  const { gamerId } = people[7]!
  const [me, other] = [player(0), player(4)]
  const seenBy = async (call: typeof me) =>
    (await call.post('/post/pageQueryPosts', all)).data!.some(row => row.authorInfo?.gamerId === gamerId)
  await me.post('/relation/followGamer', { gamerTargetId: gamerId })
  await me.post('/gamer/addBlacklist/:gamerId', { gamerId })
  expect([await seenBy(me), await seenBy(other)]).toEqual([false, true])
  const home = await me.post('/gamer/getPersonalHomePageGamerInfo', { targetGamerId: gamerId })
  expect(home.data).toMatchObject({ isFollow: false })
  await me.post('/relation/followGamer', { gamerTargetId: gamerId })
  expect(await seenBy(me)).toBe(true)
})

test('circles: several, one, none, and logged out', async () => {
  const { player, visitor } = openCommunity(0)
  const count = async (index: number) => (await player(index).post('/circle/pageQueryMyCircleSimple')).data!.length
  expect([(await count(0)) > 1, await count(1), await count(2)]).toEqual([true, 1, 0])
  expect(await visitor.post('/circle/pageQueryMyCircleSimple')).toMatchObject({
    code: 'invalidticket',
    message: '请登录',
  })
})

test('joining a circle counts once and fills its feed, until the gamer leaves it', async () => {
  const { player, visitor } = openCommunity(200)
  const [me, gameId] = [player(2), '1001'] // in no circle yet
  const followers = async () =>
    (await me.post('/circle/pageQueryCircle', { pageNum: 1 })).data!.find(circle => circle.gameId === gameId)
  const feed = async () =>
    (await me.post('/post/pageQueryPosts', { pageNum: 1, scene: 'homeCircleV2', gameId: '' })).data!.length
  const before = await followers()
  expect([before!.isFollow, await feed()]).toEqual([false, 0])

  for (let i = 0; i < 2; i++) await me.post('/circle/follow/:gameId', { gameId })
  expect(await followers()).toMatchObject({ isFollow: true, followNumStr: String(Number(before!.followNumStr) + 1) })
  expect((await me.post('/circle/pageQueryMyCircle', { pageNum: 1 })).data).toHaveLength(1)
  expect(await feed()).toBeGreaterThan(0)

  await me.post('/circle/unfollow/:gameId', { gameId })
  expect([await followers(), await feed()]).toEqual([before, 0])
  expect((await visitor.post('/circle/follow/:gameId', { gameId })).code).toBe('invalidticket')
  expect((await me.post('/circle/follow/:gameId', { gameId: 'x' })).code).toContain('gameNotFound')
})
