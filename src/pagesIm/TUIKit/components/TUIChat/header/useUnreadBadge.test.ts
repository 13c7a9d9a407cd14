import { afterEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { inScope } from '../../../../../../tests/inScope'
import { useUnreadBadge } from './useUnreadBadge'

afterEach(() => vi.useRealTimers())

test.each<[first: number, steps: [count: number, wait: number, shown: number][]]>([
  [
    0,
    [
      [3, 5000, 0],
      [4, 1299, 0],
      [4, 1, 4],
      [0, 0, 0],
    ],
  ],
  [
    2,
    [
      [5, 1000, 2],
      [6, 1000, 2],
      [6, 300, 6],
    ],
  ],
  [
    2,
    [
      [5, 1000, 2],
      [0, 1000, 0],
    ],
  ],
])('the badge follows the count from %d through %j', async (first, steps) => {
  const unread = ref(first)
  const { result: messageNum } = await inScope(() => useUnreadBadge(() => unread.value))
  vi.useFakeTimers()
  for (const [count, wait, shown] of steps) {
    unread.value = count
    await vi.advanceTimersByTimeAsync(0)
    await vi.advanceTimersByTimeAsync(wait)
    expect(messageNum.value).toBe(shown)
  }
})
