/** When orders are taken. */
export interface Period {
  /** "1,2,3" for Monday to Wednesday. */
  orderWeekdayStr: string
  /** Entries of `timeList`. */
  orderStartDtStr: string
  orderEndDtStr: string
}

export const WRONG_PERIOD = '请选择正确的时间段'

/** "01:00" to "24:00". */
export const timeList = Array.from({ length: 24 }, (_, i) => `${String(i + 1).padStart(2, '0')}:00`)

export const isPeriod = ({ orderWeekdayStr, orderStartDtStr: start, orderEndDtStr: end }: Period) =>
  !!orderWeekdayStr && timeList.includes(start) && timeList.indexOf(start) < timeList.indexOf(end)
