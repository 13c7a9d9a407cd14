import type { ChatMessage } from '@/api/chat'
import { twoDigits } from '@/utils/text'
import { today } from '@/utils/time/today'

const GAP = 600
const DAY = 86_400_000

/** The time is shown above the first message and after every pause of ten minutes. Times are in seconds. */
export const showsTime = (time: number, prevTime: number) => time > 0 && (!prevTime || time - prevTime >= GAP)

const midnight = (date: Date) => new Date(date).setHours(0, 0, 0, 0)

export function timeLabel(time: number, now = today()): string {
  const date = new Date(time * 1000)
  const clock = [date.getHours(), date.getMinutes()].map(twoDigits).join(':')
  const daysAgo = Math.round((midnight(now) - midnight(date)) / DAY)
  if (daysAgo <= 0) return clock
  if (daysAgo === 1) return `昨天 ${clock}`
  if (daysAgo < 7) return `星期${'日一二三四五六'[date.getDay()]} ${clock}`
  const year = date.getFullYear() === now.getFullYear() ? '' : `${date.getFullYear()}年`
  return `${year}${date.getMonth() + 1}月${date.getDate()}日 ${clock}`
}

/** The id of the first message after the last-read mark. The line is never above the first row. */
export function firstUnreadID(messages: readonly ChatMessage[], newMessageTimes: number): string | undefined {
  const index = newMessageTimes ? messages.findIndex(({ time }) => time > newMessageTimes) : -1
  return index > 0 ? messages[index]?.ID : undefined
}
