const WEEKDAYS = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

/** "1,2,3,5" is "周一至周三、周五": three or more days in a row become a range. The week does not wrap. */
export function serviceDaysText(orderWeekdayStr?: string | null) {
  const runs: string[][] = [[]]
  WEEKDAYS.forEach((day, index) => {
    if (orderWeekdayStr?.includes(String(index + 1))) runs.at(-1)!.push(day)
    else runs.push([])
  })
  return runs.flatMap(run => (run.length >= 3 ? `${run[0]}至${run.at(-1)}` : run)).join('、')
}
