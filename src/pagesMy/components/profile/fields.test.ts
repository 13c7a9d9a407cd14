import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isBeforeToday, regionText, wheelDate } from './fields'
import { wheelRegion } from './regions'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 8) }))
afterEach(() => void vi.useRealTimers())

it.each([
  ['1998-07-05', [1998, 7, 5], true],
  ['1999-2-31', [1999, 2, 28], true],
  ['2024-5-19', [2024, 5, 19], true],
  ['2024-5-20', [2024, 5, 20], false],
  ['1924-6-1', [2024, 1, 1], true],
  [undefined, [2024, 1, 1], true],
])('on 20 May 2024 the birthday %s puts the wheels on %j; can be saved: %s', (saved, [year, month, day], canSave) => {
  expect(wheelDate(saved)).toEqual({ year, month, day })
  expect(isBeforeToday(wheelDate(saved))).toBe(canSave)
})

it.each([
  ['广西', '桂林', '广西·桂林'],
  ['内蒙古', '杭州', '内蒙古·呼和浩特'],
  ['重庆', '其他', '重庆'],
  [undefined, undefined, '北京'],
])('the wheels for %s %s stand on %s', (savedProvince, savedCity, text) => {
  const [province, city] = wheelRegion(savedProvince, savedCity)
  expect(regionText({ province, city })).toBe(text)
})
