// @vitest-environment node
import { expect, test } from 'vitest'
import { inputOf } from './input'
import { paged } from './paging'

const post = (id: number) => ({ id })
const request = (rows: { id: number }[], pageNum: number, requestTicks?: unknown, pageSize = 3) => {
  // Copies, since a route rebuilds its rows for every request.
  const { data, extra } = paged(inputOf({ pageNum, pageSize, requestTicks }), structuredClone(rows), 'id')
  return { ...extra, data: data.map(row => row.id) }
}

test('later pages follow the order that page 1 saw', () => {
  const rows = [9, 8, 7, 6, 5, 4, 3, 2].map(post)
  const first = request(rows, 1)
  expect(first).toMatchObject({ data: [9, 8, 7], pageSize: 3, total: 8 })

  rows.unshift(post(10), post(11))
  expect(request(rows, 2, first.requestTicks).data).toEqual([6, 5, 4])
  expect(request(rows, 1).data).toEqual([10, 11, 9])
})

test('a row deleted meanwhile hides no other and leaves its page full', () => {
  const rows = [9, 8, 7, 6, 5, 4, 3, 2].map(post)
  const { requestTicks } = request(rows, 1)
  const left = rows.filter(({ id }) => id !== 8 && id !== 5)
  expect(request(left, 2, requestTicks).data).toEqual([6, 4, 3])
  expect(request(left, 3, requestTicks).data).toEqual([2])
  expect(request(left, 2, requestTicks).data).toEqual([6, 4, 3])
  expect(request(left, 4, requestTicks).data).toEqual([])
})

test('a list with shorter pages, whose snapshot this one uses, ends none of its pages', () => {
  const rows = [9, 8, 7, 6, 5, 4, 3, 2].map(post)
  const { requestTicks } = request(rows, 1, undefined, 1)
  expect(request(rows, 2, requestTicks).data).toEqual([6, 5, 4])
})

test.each([{ pageNum: 0 }, { pageNum: 'x' }, { pageNum: 1, pageSize: -1 }, { pageNum: 1.5 }])('%o is refused', sent => {
  expect(() => paged(inputOf(sent), [post(1)], 'id')).toThrow(/页码|条数|数字/)
})
