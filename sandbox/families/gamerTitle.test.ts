/*
 * Follows titles from being earned to being worn and seen by others. Changes are made through the
 * API as a logged-in gamer, while the wall is read by a caller without a login, which shows that
 * the result is public.
 */
import { expect, test } from 'vitest'
import { openSandbox } from '../openSandbox'

test('a gamer wears a title of their own, and everybody sees it', async () => {
  const sandbox = openSandbox()
  const me = sandbox.as('20001')
  const wall = async (gamerId = '20001') =>
    (await sandbox.caller().post('/gamerTitleRecord/getGamerTitlesInfoForTitleWall', { gamerId })).data!
  const wear = async (gamerId: string, titleRecordId: string, isShow = true) =>
    (await me.post('/gamerTitleRecord/setShowTitle', { gamerId, titleRecordId, isShow })).code

  expect((await wall()).showTitle).toBeUndefined()
  // Only held titles carry a titleRecordId on the wall, so this picks one that 20001 can wear.
  const held = (await wall()).titleInfoList!.find(({ titleRecordId }) => titleRecordId)!
  expect(await wear('20001', held.titleRecordId!)).toBe('succ')
  expect((await wall()).showTitle).toMatchObject({ titleId: held.titleId, isShow: true })

  const theirs = (await wall('20003')).showTitle!
  // The first call names the other gamer and fails on the owner. The second names the caller but
  // uses the other's record, so it gets past that check and fails on the award.
  expect([await wear('20003', theirs.titleRecordId!, false), await wear('20001', theirs.titleRecordId!)]).toEqual([
    'unauthorized',
    'data_not_found',
  ])
  expect((await wall('20003')).showTitle).toEqual(theirs)

  await wear('20001', held.titleRecordId!, false)
  expect((await wall()).showTitle).toBeUndefined()
})

test('the first post earns a title, once', async () => {
  const sandbox = openSandbox()
  // A newly registered gamer has no awards yet, so a second one from the second post would make
  // the list too long.
  const { gamerId } = sandbox.world.register('13900000002')
  for (const content of ['大家好', '又是我'])
    await sandbox.as(gamerId).post('/post/publishPost', { title: '', content })
  expect(sandbox.world.titles.awardsOf(gamerId)).toMatchObject([{ titleId: '7001' }])
})

test('there is a quest for every title', async () => {
  const { caller, world } = openSandbox()
  for (const gamerTitleId of world.titles.all.keys())
    expect(
      (await caller().post('/gamerQuest/pageQuestList', { pageNum: 1, gamerTitleId })).data,
      gamerTitleId,
    ).not.toEqual([])
})
