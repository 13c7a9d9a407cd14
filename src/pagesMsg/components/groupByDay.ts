import { dayLabel } from '@/utils/time/dayLabel'

interface DayGroup<Row> {
  showDate: string
  items: Row[]
}

/** Each row joins the first group with its day label. A row without a time stands alone, under an empty label. */
export function groupByDay<Row>(rows: Row[], timeOf: (row: Row) => string | undefined, now = new Date()) {
  const groups: DayGroup<Row>[] = []
  for (const row of rows) {
    const showDate = dayLabel(timeOf(row), now)
    const group = showDate && groups.find(group => group.showDate === showDate)
    if (group) group.items.push(row)
    else groups.push({ showDate, items: [row] })
  }
  return groups
}
