/*
 * Checks boards and search through the sandbox's own routes: each test opens a fresh world,
 * changes it directly and then expects the next reply to show the change.
 */
import { expect, test } from 'vitest'
import type { GamerListQuery } from '../../../src/api/ranking'
import { openSandbox } from '../../openSandbox'

test('a leaderboard follows what gamers earn', async () => {
  const { caller, world } = openSandbox({ posts: 20 })
  // Fetches the boards anew on each call, so it can be compared before and after a gain.
  async function board(title: string) {
    const { data } = await caller().get('/ranking/getRankingLists')
    return data!.find(({ name }) => name.startsWith(title))!.gamerList!.map(({ gamerId }) => gamerId)
  }
  expect([await board('满级'), await board('飙升')]).toEqual([['20001', '20003'], []])

  // One large gain has to move three boards at once: total experience, top levels and the gains of
  // the last day.
  world.levels.gain('20005', '1001', 90_000, '通关')
  expect((await board('经验'))[0]).toBe('20005')
  expect([await board('满级'), await board('飙升')]).toEqual([['20001', '20003', '20005'], ['20005']])
})

test('discovery combines keyword and filters, and leaves out whom the user has blocked', async () => {
  const { as, world } = openSandbox({ posts: 20 })
  async function find(query: Partial<GamerListQuery>) {
    const { data } = await as('20001').post('/gamer/getGamers', { orderBy: 'zh', keyword: '', pageNum: 1, ...query })
    return data!.map(({ nickName }) => nickName)
  }
  // The first of August falls under 狮子座, so the list of two signs below matches through its second
  // entry, while 白羊座 alone finds nobody.
  Object.assign(world.gamers.get('20039')!, { sex: 'F', birthday: '2000-8-1' })
  expect(await find({ keyword: 'ech', sexs: [], starSigns: [] })).toEqual(['Echo'])
  expect(await find({ keyword: 'ech', sexs: ['F'], starSigns: ['白羊座', '狮子座'] })).toEqual(['Echo'])
  expect(await find({ keyword: 'ech', sexs: ['M'] })).toEqual([])
  expect(await find({ keyword: 'ech', starSigns: ['白羊座'] })).toEqual([])
  world.community.blocks.add('20001', '20039')
  expect(await find({ keyword: 'ech' })).toEqual([])
})

test('whoever registered last is the newest, also among a crowd of sellers', async () => {
  const { caller, world } = openSandbox({ posts: 20, sellers: 30 })
  // Registered after the 30 sellers were seeded, so this gamer must come before them.
  const { gamerId } = world.register('13900000002')
  const { data } = await caller().post('/gamer/getGamers', { orderBy: 'xj', keyword: '', pageNum: 1 })
  expect(data![0]).toMatchObject({ gamerId })
})
