import type { ApiResult } from '../src/api/common'
import type { Input } from './input'
import { ok, Refusal } from './reply'

/** The rows as page 1 found them, and where each page that was read ended. */
interface Snapshot {
  rows: unknown[]
  ends: Map<number, number>
}

const KEPT = 500
const snapshots = new Map<string, Snapshot>()
let last = Date.now()

function take(rows: unknown[]) {
  const ticks = String(++last)
  snapshots.set(ticks, { rows, ends: new Map() })
  if (snapshots.size > KEPT) snapshots.delete(snapshots.keys().next().value!)
  return ticks
}

/**
 * One page of a list. Later pages are read from the order that page 1 saw: what is new since then neither doubles
 * nor hides a row, what was deleted since then leaves its page full.
 *
 * `rows` are the world's own records, filtered and sorted for this caller (they are told apart by identity);
 * `draw` makes a reply's row of each one that is on the page.
 */
export function paged<Row, Data = Row>(
  asked: Input,
  rows: readonly Row[],
  draw: (row: Row) => Data = row => row as unknown as Data,
  size = 10,
): ApiResult<Data[]> {
  const pageNum = asked.number('pageNum') ?? 1
  const pageSize = asked.number('pageSize') ?? size
  if (!Number.isInteger(pageNum) || pageNum < 1) throw new Refusal('param.error', '页码不正确')
  if (!Number.isInteger(pageSize) || pageSize < 1 || pageSize > 500) throw new Refusal('param.error', '每页条数不正确')

  const ticks = pageNum === 1 ? take([...rows]) : asked.text('requestTicks')
  const { rows: seen, ends } = snapshots.get(ticks) ?? { rows, ends: new Map<number, number>() }
  const present = new Set<unknown>(rows)
  const page: Row[] = []
  let at = pageNum === 1 ? 0 : (ends.get(pageNum - 1) ?? (pageNum - 1) * pageSize)
  for (; at < seen.length && page.length < pageSize; at++) if (present.has(seen[at])) page.push(seen[at] as Row)
  ends.set(pageNum, at)

  return ok(page.map(draw), { pageNum, pageSize, total: seen.length, ...(pageNum === 1 && { requestTicks: ticks }) })
}
