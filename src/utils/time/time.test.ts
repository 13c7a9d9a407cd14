import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/utils/bus'
import { countDown, createCountdown } from './countDown'
import { globalTimer } from './globalTimer'
import { clockText, durationText } from './timeLeft'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it.each([
  [90, false, '01分30秒'],
  [90_061, false, '1天01时01分01秒'],
  [90_061, true, '25:01:01'],
  [3 * 86400 + 5, true, '3天'],
  [2 * 86400 + 3600, true, '49:00:00'],
  [0, false, ''],
  [undefined, true, ''],
])('%s seconds left, compact %s', (seconds, compact, text) =>
  expect(countDown(seconds, Date.now(), 0, compact)).toBe(text),
)

it('emits once when the time is up, however often it is rendered', async () => {
  const ended = vi.fn()
  bus.on('timeEndRefreshPage', ended)
  const anchor = Date.now() - 11_000
  for (let render = 0; render < 3; render++) expect(countDown(10, anchor, render)).toBe('')
  await vi.advanceTimersByTimeAsync(0)
  expect(ended).toHaveBeenCalledTimes(1)
  bus.off('timeEndRefreshPage', ended)
})

it('counts one value down and stops at its end', () => {
  const ticks: [string, boolean][] = []
  createCountdown(2, ({ time }, ended) => ticks.push([time, ended])).start()
  vi.advanceTimersByTime(5000)
  expect(ticks).toEqual([
    ['00小时00分01秒', false],
    ['', true],
  ])
})

it('drives all countdowns by one interval, which stops with the last', () => {
  const first = vi.fn(),
    second = vi.fn()
  globalTimer.addTimer('a', first)
  globalTimer.addTimer('a', second)
  globalTimer.addTimer('b', first, 300)
  vi.advanceTimersByTime(1000)
  expect([first.mock.calls.length, second.mock.calls.length, vi.getTimerCount()]).toEqual([3, 1, 1])
  globalTimer.removeTimer('a')
  globalTimer.removeTimer('b')
  expect(vi.getTimerCount()).toBe(0)
})

it.each([
  [0, '00:00', '00:00:00', ''],
  [125, '02:05', '00:02:05', '2分5秒'],
  [3600, '01:00:00', '01:00:00', '1小时'],
  [86405, '24:00:05', '24:00:05', '1天5秒'],
  [363661, '101:01:01', '101:01:01', '4天5小时1分1秒'],
])('writes %i seconds', (seconds, ...texts) =>
  expect([clockText(seconds), clockText(seconds, true), durationText(seconds)]).toEqual(texts),
)
