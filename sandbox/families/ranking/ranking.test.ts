import { expect, test } from 'vitest'
import type { GamerListQuery } from '../../../src/api/ranking'
import { openSandbox } from '../../openSandbox'

test('a leaderboard follows what gamers earn', async () => {
  const { caller, world } = openSandbox({ posts: 20 })
  world.levels.gain('20005', '1001', 90_000, '通关')
  const { data } = await caller().get('/ranking/getRankingLists')
  expect(data!.find(({ name }) => name === '经验排行榜')!.gamerList![0]).toMatchObject({ gamerId: '20005' })
})

test('discovery combines keyword and filters, and leaves out whom the user has blocked', async () => {
  const { as, world } = openSandbox({ posts: 20 })
  async function find(query: Partial<GamerListQuery>) {
    const { data } = await as('20001').post('/gamer/getGamers', { orderBy: 'zh', keyword: '', pageNum: 1, ...query })
    return data!.map(({ nickName }) => nickName)
  }
  Object.assign(world.gamers.get('20039')!, { sex: 'F', birthday: '2000-8-1' })
  expect(await find({ keyword: 'ech', sexs: [], starSigns: [] })).toEqual(['Echo'])
  expect(await find({ keyword: 'ech', sexs: ['F'], starSigns: ['白羊座', '狮子座'] })).toEqual(['Echo'])
  expect(await find({ keyword: 'ech', sexs: ['M'] })).toEqual([])
  expect(await find({ keyword: 'ech', starSigns: ['白羊座'] })).toEqual([])
  world.community.blocks.add('20001', '20039')
  expect(await find({ keyword: 'ech' })).toEqual([])
})
