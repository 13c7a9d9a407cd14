import type { PageQuery } from '../src/api/common'
import { inputOf, type Input } from './input'
import { Envelope, Refusal } from './reply'

/** The keys of the rows as page 1 found them, and where each page that was read ended. */
interface Snapshot {
  keys: unknown[]
  ends: Map<number, number>
}

const KEPT = 500
const snapshots = new Map<string, Snapshot>()
let last = Date.now()

function take(keys: unknown[]) {
  const ticks = String(++last)
  snapshots.set(ticks, { keys, ends: new Map() })
  if (snapshots.size > KEPT) snapshots.delete(snapshots.keys().next().value!)
  return ticks
}

/**
 * One page of a list. Later pages are read from the order that page 1 saw: what is new since then neither doubles
 * nor hides a row, what was deleted since then leaves its page full.
 *
 * `rows` are filtered and sorted for this caller, and told apart by `key`: `paged(input, orders.map(toRow), 'orderId')`.
 * With `toRow`, only the rows of the page are converted.
 */
export function paged<Row, Data = Row>(
  input: Input<Partial<PageQuery>>,
  rows: readonly Row[],
  key: keyof Row | ((row: Row) => string | number),
  toRow: (row: Row) => Data = row => row as unknown as Data,
  defaultSize = 10,
): Envelope<Data[]> {
  const pageNum = input.number('pageNum') ?? 1
  const pageSize = input.number('pageSize') ?? defaultSize
  if (!Number.isInteger(pageNum) || pageNum < 1) throw new Refusal('param.error', '页码不正确')
  if (!Number.isInteger(pageSize) || pageSize < 1 || pageSize > 500) throw new Refusal('param.error', '每页条数不正确')

  const byKey = new Map<unknown, Row>(rows.map(row => [typeof key === 'function' ? key(row) : row[key], row]))
  if (byKey.size < rows.length) throw new Error('Two rows of a paged list have the same key')

  // The app's network layer adds `requestTicks` by itself, so no endpoint declares it.
  const ticks = pageNum === 1 ? take([...byKey.keys()]) : inputOf(input.all).text('requestTicks')
  const { keys, ends } = snapshots.get(ticks) ?? { keys: [...byKey.keys()], ends: new Map<number, number>() }
  const page: Data[] = []
  let at = pageNum === 1 ? 0 : (ends.get(pageNum - 1) ?? (pageNum - 1) * pageSize)
  for (; at < keys.length && page.length < pageSize; at++) {
    const row = byKey.get(keys[at])
    if (row !== undefined) page.push(toRow(row))
  }
  ends.set(pageNum, at)

  return new Envelope(page, { pageNum, pageSize, total: keys.length, ...(pageNum === 1 && { requestTicks: ticks }) })
}
