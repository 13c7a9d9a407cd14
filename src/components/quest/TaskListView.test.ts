/*
 * Mounts the quest card with records that differ in a few fields, and checks its texts, its two
 * modes and its countdown. Fake timers drive the countdown, and the end is observed as an event on
 * the shared bus.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import type { QuestListItem } from '@/api/quest'
import { bus } from '@/utils/bus'
import { openPage } from '../../../tests/inPage'
import TaskListView from './TaskListView.vue'

let page: Awaited<ReturnType<typeof openPage>>
beforeEach(async () => {
  page = await openPage()
  // Faked after the page has opened, so the opening itself runs on real time.
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

/**
 * The defaults have no deadlines, limits or rewards, so a case sees only the ones it sets.
 */
const quest = (fields: Partial<QuestListItem>): QuestListItem => ({
  ...{ questId: '1', code: 'RW1', title: '签到', categoryName: '日常', gameName: '星穹旅团' },
  ...{ claimCount: 7, rewardLevel: 3, difficultyLevel: 0, ...fields },
})
const rewards = (...kinds: string[]) =>
  kinds.map(rewardType => ({ rewardType, rewardTypeName: '种类', des: '详情', showValue: rewardType }))
const render = (fields: Partial<QuestListItem>, mode = {}) =>
  mount(TaskListView, { global: page.global, props: { itemData: quest(fields), ...mode } })

// Times are in seconds: 200,000 is 55 h 33 min 20 s, so the hours run past 24, while 259,200 is
// shown as 3 days. Null means no limit, whereas 0 is a real value. Of five rewards four are shown.
it.each<[Partial<QuestListItem>, string, string | undefined]>([
  [{ claimEndDt: 200_000 }, '.quest-deadline', '领取截止55:33:20'],
  [{ claimEndDt: 259_200 }, '.quest-deadline', '领取截止3天'],
  [{ claimEndDt: -5 }, '.quest-deadline', '领取截止'],
  [{ claimEndDt: null }, '.quest-deadline', '长期可领'],
  [{ claimEndDt: 0 }, '.quest-deadline', undefined],
  [{ claimMaxNum: 0 }, '.quest-claims', '已领 7/0'],
  [{ claimMaxNum: null }, '.quest-claims', '不限人数'],
  [{ rewardSummaryList: rewards('VB') }, '.quest-reward', '详情种类'],
  [{ rewardSummaryList: rewards('A', 'B', 'C', 'D', 'E') }, '.quest-rewards', 'ABCD'],
  [{ qualifyList: [] }, '.quest-conditions', '人人可领'],
])('%j: %s shows %s', (fields, selector, text) => {
  // An element that is absent gives undefined, which is how a row says that nothing may be shown.
  expect(render(fields).findAll(selector)[0]?.text()).toBe(text)
})

it.each([
  [{ deliveryStartDt: 60, deliveryEndDt: 120 }, '交付开始00:01:00'],
  [{ deliveryStartDt: 0, deliveryEndDt: 120 }, '交付截止00:02:00'],
  [{}, '不限交付时间'],
])('a claimed quest with %j shows %s, and nothing about claiming', (fields, text) => {
  // The claim deadline is set on purpose, to prove that this mode hides it.
  const card = render({ claimEndDt: 500, ...fields }, { ismy: true })
  expect(card.get('.quest-delivery').text()).toBe(text)
  expect(card.find('.quest-deadline, .quest-claims, .quest-conditions').exists()).toBe(false)
})

it('renders markup in a search result only', () => {
  const title = '<b>签</b>到'
  expect(render({ title }).get('.quest-title').text()).toBe(title)
  expect(render({ title }, { isSearch: true }).get('.quest-title').text()).toBe('签到')
})

// The wait of 5 seconds outlasts the 2 of the quest, so a repeated report would be counted.
it('reports the end once, and starts over with a newer record of the same seconds', async () => {
  const ended = vi.fn()
  bus.on('timeEndRefreshPage', ended)
  // Runs even when a check fails, so the listener can't count events of later tests.
  onTestFinished(() => void bus.off('timeEndRefreshPage', ended))
  const card = render({ claimEndDt: 2 })
  await vi.advanceTimersByTimeAsync(5000)
  expect([card.get('[role=timer]').text(), ended.mock.calls.length]).toEqual(['', 1])

  // The seconds are equal and only the object is new, so a countdown that watched the number alone
  // would stay at its end.
  await card.setProps({ itemData: quest({ claimEndDt: 2 }) })
  await vi.advanceTimersByTimeAsync(1000)
  expect(card.get('[role=timer]').text()).toBe('00:00:01')
})

it('reports an end on a covered page when the page shows again', async () => {
  const ended = vi.fn()
  bus.on('timeEndRefreshPage', ended)
  onTestFinished(() => void bus.off('timeEndRefreshPage', ended))
  render({ claimEndDt: 3 })
  // Calls the handlers that were registered for the page, in place of a real page change.
  const show = (name: 'hide' | 'show') => page.page.hooks[name].forEach(handler => handler())
  show('hide')
  await vi.advanceTimersByTimeAsync(5000)
  expect(ended).not.toHaveBeenCalled()
  show('show')
  // Advances no time, but lets the work that the handlers have queued finish.
  await vi.advanceTimersByTimeAsync(0)
  expect(ended).toHaveBeenCalledOnce()
})
