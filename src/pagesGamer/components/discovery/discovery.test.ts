import { flushPromises } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { cache } from '@/utils/storage/cache'
import { inScope } from '../../../../tests/inScope'
import { cachedBoards, cachedGamers } from './cachedLists'
import { useGamerSearch, type GamerSearch } from './useGamerSearch'
import { useLeaderboards } from './useLeaderboards'

afterEach(() => vi.restoreAllMocks())

const gamer = (gamerId: string) => ({ gamerId, nickName: gamerId, avatar: '' })

test('cached leaderboards outlast a failure, and a selection past the end falls back to the first', async () => {
  const boards = [{ name: '排行榜排行榜', gamerList: [gamer('a')] }, { name: '人气排行榜' }]
  cache.set('rank-list', [{ name: '旧', gamerList: [gamer('cached')] }])
  const get = vi.spyOn(http, 'get').mockRejectedValue({ code: 'device_no_network' })
  const { result } = await inScope(() => useLeaderboards(() => true))
  await flushPromises()
  expect(result).toMatchObject({ rankTabs: [], topPlayer: [gamer('cached')] })

  result.currentRankIndex = 1
  get.mockResolvedValue({ data: boards } as never)
  await result.resource.refresh()
  expect(result).toMatchObject({ rankTabs: ['排行榜', '人气'], topPlayer: [] })

  get.mockResolvedValue({ data: boards.slice(0, 1) } as never)
  await result.resource.refresh()
  expect(result).toMatchObject({ currentRankIndex: 0, topPlayer: [gamer('a')] })
  expect(cache.get('rank-list')).toHaveLength(1)
})

test.each([['abc'], [{ length: 1 }], [[null]], [[{ gamerList: 'abc' }]], [[{ gamerList: [null] }]]])(
  'a cache that holds %j counts as empty',
  value => {
    cache.set('rank-list', value)
    cache.set('gamer_list_zh', value)
    expect([cachedBoards.read(), cachedGamers.read()]).toEqual([[], []])
  },
)

test.each<[string, (search: GamerSearch) => unknown, boolean]>([
  ['an empty filter', search => search.confirm(), true],
  ['an unconfirmed choice', search => (search.sex = 'F'), true],
  ['a filter', search => Object.assign(search, { sex: 'F' }).confirm(), false],
  ['a keyword', () => bus.emit('searchGamer', '柚'), false],
  ['another order', search => (search.currentGamerIndex = 1), false],
])('whether a list with %s is cached', async (_, change, isCached) => {
  cache.remove('gamer_list_zh')
  const { result: search, scope } = await inScope(useGamerSearch)
  change(search)
  await flushPromises()
  search.gamers = [gamer('a')]
  search.remember()
  scope.stop()
  expect(cache.get('gamer_list_zh')).toEqual(isCached ? [gamer('a')] : null)
})
