import type { Clock } from './clock'
import { formatDate } from './dates'

/** How often each gamer may still be wrong today. */
export function dailyAttempts(clock: Clock, most: number) {
  const wrong = new Map<string, number>()
  const keyOf = (gamerId: string) => `${gamerId} ${formatDate(clock.now())}`
  const left = (gamerId: string) => most - (wrong.get(keyOf(gamerId)) ?? 0)
  return {
    left,
    /** Counts a wrong attempt; returns how many are left. */
    fail(gamerId: string) {
      wrong.set(keyOf(gamerId), most - left(gamerId) + 1)
      return left(gamerId)
    },
  }
}
