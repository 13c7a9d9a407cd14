/** The sign in which each month begins, and the last day on which it holds. */
const signs = [
  ['摩羯座', 19],
  ['水瓶座', 18],
  ['双鱼座', 20],
  ['白羊座', 19],
  ['金牛座', 20],
  ['双子座', 21],
  ['巨蟹座', 22],
  ['狮子座', 22],
  ['处女座', 22],
  ['天秤座', 23],
  ['天蝎座', 22],
  ['射手座', 21],
] as const

/** The age and the star sign that belong to a birthday such as "1998-3-7". */
export function describeBirthday(birthday: string, now: number) {
  const [year = 0, month = 1, day = 1] = birthday.split('-').map(Number)
  const thisYear = new Date(now).getFullYear()
  const isStillAhead = new Date(thisYear, month - 1, day).getTime() > now
  const [sign, lastDay] = signs[month - 1]!
  return {
    birthMsg: `${thisYear - year - Number(isStillAhead)}岁`,
    starSign: day <= lastDay ? sign : signs[month % 12]![0],
  }
}
