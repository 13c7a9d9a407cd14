import type { GamerBaseInfo } from '@/api/myInfo'
import { daysIn, firstOfThisYear, YEARS, type Day } from '@/components/profile/choices'

export const listSex = [
  { label: '男', code: 'M' },
  { label: '女', code: 'F' },
] as const

/** The server sends the label or the code. */
export const sexOf = (sex?: string) => listSex.find(({ label, code }) => sex === label || sex === code)

export const birthdayText = ({ birthMsg, starSign }: GamerBaseInfo) => `${birthMsg ?? ''} ${starSign ?? ''}`.trim()

/** Where the wheels start: on the saved birthday, if they offer it. */
export function wheelDate(birthday?: string): Day {
  const first = firstOfThisYear()
  const [year = 0, month = 0, day = 0] = (birthday ?? '').split('-').map(part => parseInt(part))
  const isOffered = year <= first.year && year > first.year - YEARS && month >= 1 && month <= 12 && day >= 1
  return isOffered ? { year, month, day: Math.min(day, daysIn(year, month)) } : first
}

export const isBeforeToday = ({ year, month, day }: Day) => new Date(year, month - 1, day + 1).getTime() < Date.now()

const MUNICIPALITIES = ['北京', '上海', '天津', '重庆']

export function regionText({ province, city }: Pick<GamerBaseInfo, 'province' | 'city'>) {
  if (!province) return ''
  return MUNICIPALITIES.includes(province) || !city ? province : `${province}·${city}`
}
