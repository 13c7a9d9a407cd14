// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createClock, DAY, HOUR, MINUTE } from './clock'
import { openSandbox } from './openSandbox'

beforeEach(() => void vi.useFakeTimers({ now: 100 * DAY }))
afterEach(() => void vi.useRealTimers())

test('overdue work runs in order, each at its own time, also what it schedules in turn', () => {
  const clock = createClock()
  const start = clock.now()
  const log: string[] = []
  const note = (name: string) => () => log.push(`${name} ${(clock.now() - start) / MINUTE}`)
  clock.after(30 * MINUTE, note('late'))
  clock.after(10 * MINUTE, () => clock.after(5 * MINUTE, note('chained')))
  clock.after(30 * MINUTE, note('tie'))
  clock.after(20 * MINUTE, note('cancelled')).cancel()
  clock.after(2 * HOUR, note('not due'))
  clock.advance(HOUR)
  note('now')()
  expect(log).toEqual(['chained 15', 'late 30', 'tie 30', 'now 60'])
})

test('a past is played at its own times, undisturbed by another, and catches up with the present', () => {
  const clock = createClock()
  const start = clock.now()
  const daysAgo: number[] = []
  const note = () => daysAgo.push((start - clock.now()) / DAY)
  clock.past(10 * DAY, () => {
    for (const days of [1, 5, 11]) clock.after(days * DAY, note)
    clock.present(() => clock.past(3 * DAY, note))
    clock.advance(2 * DAY)
    note()
  })
  expect([daysAgo, clock.now()]).toEqual([[3, 9, 8, 5], start])
})

test('work runs by itself, however far away and whatever fails before, until the clock is stopped', () => {
  const clock = createClock()
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const error = new Error('a fault')
  clock.after(DAY, () => {
    throw error
  })
  const run = vi.fn()
  for (const days of [40, 50]) clock.after(days * DAY, run)
  vi.advanceTimersByTime(45 * DAY)
  clock.stop()
  expect([run.mock.calls.length, vi.getTimerCount(), log.mock.calls]).toEqual([1, 0, [[error]]])
})

test.each([
  [{ seconds: 90 }, 90_000],
  [{ seconds: -1 }, 0],
  [{ seconds: 'soon' }, 0],
  [{ seconds: 1e21 }, 0],
  [{}, 0],
])('POST /sandbox/clock with %o moves it by %i ms', async (body, moved) => {
  const { app, world } = openSandbox({ posts: 0 })
  const response = await app.request('/sandbox/clock', { method: 'POST', body: JSON.stringify(body) })
  expect([response.ok, world.clock.now() - Date.now()]).toEqual([moved > 0, moved])
})
