import { afterEach, expect, test, vi } from 'vitest'
import { overlays } from '@shell/overlays'
import { openPage } from '../../../tests/inPage'
import { $barrage, announce, barrageQueue } from './barrage'

const POST = '/pagesPost/postDetail'
const messages = (...amounts: number[]) => amounts.map(vcoin => ({ type: 'post', userName: '', vcoin }))
const inLane = (lane: number, vcoin: number) => ({ lane, message: { vcoin } })
const shown = () => overlays.map(({ props }) => props)

afterEach(() => vi.useRealTimers())

test('two lanes take the queue in turn, until their page closes', async () => {
  await openPage(POST)
  vi.useFakeTimers()
  const driver = $barrage(POST)!
  const covered = $barrage('/pagesGamer/gamer')!
  announce(messages(1, 2, 3, 4, 5))
  covered.close()
  vi.advanceTimersByTime(8999)
  expect(shown()).toMatchObject([inLane(1, 1), inLane(2, 2)])
  vi.advanceTimersByTime(1)
  expect(shown()).toMatchObject([inLane(1, 3), inLane(2, 4)])

  driver.close()
  announce(messages(6))
  vi.advanceTimersByTime(20_000)
  expect(shown()).toEqual([])
  expect(barrageQueue.pop()?.vcoin).toBe(5)
})

test('whoever was away for long sees the newest announcements only', () => {
  announce(messages(1, 2, 3))
  announce(messages(4, 5, 6, 7, 8))
  expect(Array.from({ length: 7 }, () => barrageQueue.pop()?.vcoin)).toEqual([3, 4, 5, 6, 7, 8, undefined])
})
