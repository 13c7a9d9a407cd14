import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DOUBLE_TAP, placeOfLastTap, restAt } from './doubleTap'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('covers the place of a tap for a moment, and not that of a key press', () => {
  const click = (clientX: number, detail: number) =>
    document.body.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX, clientY: 50, detail }))
  const covers = () => [...document.querySelectorAll<HTMLElement>('body > i')].map(({ style }) => style.left)
  click(100, 1)
  const place = placeOfLastTap()
  click(300, 1)
  click(0, 0)
  restAt(place)
  restAt()
  expect(covers()).toEqual(['60px', '260px'])
  vi.advanceTimersByTime(DOUBLE_TAP)
  expect(covers()).toEqual([])
})
