import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { DOUBLE_TAP, ignoreDoubleTaps, placeOfLastTap, restAt } from './doubleTap'

const taps = vi.fn()
beforeAll(() => {
  ignoreDoubleTaps()
  document.body.addEventListener('click', ({ clientX }) => taps(clientX))
})
beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const tap = (clientX: number, detail = 1) =>
  document.body.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX, clientY: 9, detail }))

test('where something has come under the finger, taps rest for a moment', () => {
  tap(100)
  const place = placeOfLastTap()
  tap(300)
  restAt(place)
  for (const x of [110, 200, 300]) tap(x)
  tap(110, 0) // by keyboard
  vi.advanceTimersByTime(DOUBLE_TAP)
  tap(110)
  expect(taps.mock.calls.flat()).toEqual([100, 300, 200, 300, 110, 110])
})
