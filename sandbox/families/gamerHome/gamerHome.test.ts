/*
 * Each test opens its own community, changes something as one gamer and then reads the personal
 * home page as another caller. The same page is asked for by its owner, by other gamers and by an
 * anonymous visitor, since part of the answer depends on who asks.
 */
import { expect, test } from 'vitest'
import { openCommunity } from '../community/openCommunity'

const HOME = '/gamer/getPersonalHomePageGamerInfo'

test('a follow counts once, for everybody, and is marked for the follower alone', async () => {
  const { player, visitor } = openCommunity()
  const [fan, query] = [player(2), { targetGamerId: '20008' }]
  // The count is read first because the gamer may already have fans, so the checks below are
  // relative to it.
  const before = (await visitor.post(HOME, query)).data!.fansCount!
  await fan.post('/relation/followGamer', { gamerTargetId: '20008' })
  await fan.post('/relation/followGamer', { gamerTargetId: '20008' })
  expect((await fan.post(HOME, query)).data).toMatchObject({ isFollow: true, fansCount: before + 1 })
  expect((await visitor.post(HOME, query)).data).toMatchObject({ isFollow: false, fansCount: before + 1 })
  // The fan is 20003, and following twice also leaves only one entry on the following side.
  expect((await visitor.post(HOME, { targetGamerId: '20003' })).data).toMatchObject({ followCount: 1 })
})

test('others see what was edited, but not the birthday itself', async () => {
  const { player, visitor } = openCommunity()
  const me = player(0)
  const tag = (await me.get('/gamerTag/getGamerTags')).data![0]!.gamerTags![0]!
  await me.post('/gamer/updateGamerNickName', { nickName: '新柚子' })
  await me.post('/gamer/updateGamerBirthday', { birthday: '2000-3-31' })
  await me.post('/gamer/updateGamerTags', { tagList: [tag.gamerTagId] })
  const { data } = await visitor.post(HOME, { targetGamerId: '20001' })
  expect(data).toMatchObject({ nickName: '新柚子', starSign: '白羊座', gamerTags: [{ name: tag.name }] })
  // Searching the whole serialized answer catches the date under whatever field it might appear.
  expect(JSON.stringify(data)).not.toContain('2000-3-31')
})

test("a visit is recorded once, unless it is anonymous or the owner's", async () => {
  const { world, player, visitor } = openCommunity()
  // Four visits, one anonymous, one by the owner 20007 and two by 20002, must leave a single
  // record.
  for (const caller of [visitor, player(6), player(1), player(1)]) await caller.post(HOME, { targetGamerId: '20007' })
  expect(world.visitors.of('20007')).toMatchObject([{ gamerId: '20002' }])
  expect(world.notices.unreadOf('20007').visitorNumber).toBe(1)
})

test("a seller's service page counts the same fans as the home page", async () => {
  const { visitor } = openCommunity()
  const { fansCount } = (await visitor.post(HOME, { targetGamerId: '20003' })).data!
  expect((await visitor.get('/stzAvuze/:gamerId/info', { gamerId: '20003' })).data).toMatchObject({ fansCount })
})
