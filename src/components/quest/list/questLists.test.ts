import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import type { QuestFilter, QuestListItem } from '@/api/quest'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { cache } from '@/utils/storage/cache'
import { gate } from '../../../../tests/gate'
import { openPage } from '../../../../tests/inPage'
import { readTime } from '@/utils/time/readTime'
import GameQuestList from './GameQuestList.vue'
import { questCache } from './questCache'

/** It can be claimed for a minute. */
const quest = (questId: string) =>
  ({ questId, title: questId, claimEndDt: 60, rewardLevel: 0, difficultyLevel: 0 }) as QuestListItem
const cached = (gameId?: string) => questCache.read(gameId).map(({ questId }) => questId)

/** Answers each request for quests with one that is named after the query, as soon as `until` allows. */
async function openList(start: QuestFilter = {}, until?: (query: QuestFilter) => Promise<void> | undefined) {
  const { global } = await openPage()
  const games = ['a', 'b'].map(gameId => ({ gameId, name: gameId }))
  vi.spyOn(http, 'get').mockResolvedValue({ data: games } as never)
  const post = vi.spyOn(http, 'post').mockImplementation((async (path: string, query: QuestFilter) => {
    if (!path.endsWith('pageQuestList')) return { data: { questCategoryList: [{ categoryId: '1', name: '日常' }] } }
    await until?.(query)
    return { data: [quest(`${query.gameId}${query.categoryId}${query.rewardType}`)] }
  }) as never)
  const list = mount(GameQuestList, { global, props: { everyGame: true, start } })
  await flushPromises()
  const tap = async (text: string) => {
    const buttons = [...document.querySelectorAll('button'), ...list.findAll('button').map(({ element }) => element)]
    buttons.find(({ textContent }) => textContent?.trim() === text)!.click()
    await flushPromises()
  }
  const requests = () => post.mock.calls.filter(([path]) => path.endsWith('pageQuestList')).map(([, query]) => query)
  return { list, tap, requests }
}
beforeEach(() => {
  vi.restoreAllMocks()
  cache.clear()
})

test('only plain lists are cached, with the times at which their quests came', async () => {
  vi.spyOn(Date, 'now').mockReturnValue(5000)
  const { list, tap } = await openList()
  expect(cached()).toEqual([''])
  vi.mocked(Date.now).mockReturnValue(90_000)
  cache.set('task_list_', JSON.parse(JSON.stringify(cache.get('task_list_')))) // as the next start reads it
  expect(readTime(questCache.read()[0]!)).toBe(5000)

  await list.get('img[alt=筛选]').trigger('click')
  await tap('日常')
  await tap('确定')
  await tap('b')
  expect([cached(), cached('b')]).toEqual([[''], []])
})

test('a late response for one game neither shows nor is cached as that of the next', async () => {
  const { until, release } = gate()
  const { tap } = await openList({}, ({ gameId }) => (gameId === 'a' ? until : undefined))
  await tap('a')
  await tap('b')
  release()
  await flushPromises()
  expect([cached('a'), cached('b')]).toEqual([[], ['b']])
})

test('offline, a game shows what was cached for it, or that there is no network', async () => {
  const { list, tap } = await openList({}, () =>
    Promise.reject(Object.assign(new Error(), { code: 'device_no_network' })),
  )
  expect(list.text()).toContain('网络异常')
  questCache.write('a', [quest('a')])
  await tap('a')
  expect(list.text()).toContain('刷新失败')
  expect(list.text()).not.toContain('网络异常')
})

test('"重置" shows all quests at once, and the sheet stays open for another choice', async () => {
  const { list, tap, requests } = await openList({ rewardType: 'JYZ' })
  await list.get('img[alt=筛选]').trigger('click')
  await tap('重置')
  await tap('日常')
  await tap('确定')
  const asked = requests().map(query => query as QuestFilter)
  expect(asked.map(({ rewardType, categoryId }) => [rewardType, categoryId])).toEqual([
    ['JYZ', ''],
    ['', ''],
    ['', '1'],
  ])
})

test('the list is read again for the first of its own quests that ends', async () => {
  const now = vi.spyOn(Date, 'now').mockReturnValue(0)
  const { requests } = await openList()
  const counts: number[] = []
  for (const minute of [0, 1, 2, 3]) {
    now.mockReturnValue(minute * 60_000)
    bus.emit('timeEndRefreshPage')
    await flushPromises()
    counts.push(requests().length)
  }
  expect(counts).toEqual([1, 2, 2, 2])
})
