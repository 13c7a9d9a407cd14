import type { Clock } from './clock'
import { formatDate } from './dates'

/** How often each gamer, or phone number, may still try today. */
export function dailyAttempts(clock: Clock, most: number) {
  const used = new Map<string, number>()
  const keyOf = (who: string) => `${who} ${formatDate(clock.now())}`
  const left = (who: string) => most - (used.get(keyOf(who)) ?? 0)
  return {
    left,
    /** Counts an attempt; returns how many are left. */
    count(who: string) {
      used.set(keyOf(who), most - left(who) + 1)
      return left(who)
    },
  }
}
