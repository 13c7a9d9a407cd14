import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { useRowChanges } from '@/composables/useRowChanges'
import { usePagedRows, type PageResponse } from './usePagedRows'

interface Row {
  id: number | string
}
type Result = PageResponse<Row>
const rowsOf = (...ids: (number | string)[]) => ids.map(id => ({ id }))

/** A list whose requests the test resolves. */
function list(options: { size?: number; pageSize?: number } = {}) {
  const requests: {
    page: number
    aborted: boolean
    respond: (...ids: (number | string)[]) => Promise<unknown>
    fail: () => Promise<unknown>
  }[] = []
  const rows = ref<Row[]>([])
  const loaded = vi.fn()
  const failed = vi.fn()
  const state = usePagedRows<Row, Result>(rows, {
    fetchPage(page) {
      const { promise, resolve, reject } = withResolvers<Result>()
      const call = {
        page,
        aborted: false,
        respond: (...ids: (number | string)[]) => {
          resolve({ data: rowsOf(...ids), pageSize: options.pageSize })
          return flushPromises()
        },
        fail: () => {
          reject(new Error('offline'))
          return flushPromises()
        },
      }
      requests.push(call)
      return Object.assign(promise, {
        questInstance: {
          abort() {
            call.aborted = true
            reject(new Error('aborted'))
          },
        },
      })
    },
    size: () => options.size,
    keyOf: row => String(row.id),
    loaded,
    failed,
  })
  const ids = () => rows.value.map(row => row.id)
  /** Starts something and lets its request go out. */
  const start = async (name: 'next' | 'refresh' | 'reload' | 'retry') => {
    void state[name]()
    await flushPromises()
    return requests.at(-1)!
  }
  return { ...state, rows, ids, requests, start, loaded, failed }
}
function withResolvers<T>() {
  let resolve!: (value: T) => void, reject!: (error: unknown) => void
  const promise = new Promise<T>((yes, no) => {
    resolve = yes
    reject = no
  })
  return { promise, resolve, reject }
}

describe('the end of a list', () => {
  it.each([
    { why: 'an empty page', pages: [[1, 2], []], finished: [false, true] },
    { why: 'a page shorter than its own size', pageSize: 3, pages: [[1, 2, 3], [4]], finished: [false, true] },
    { why: 'a page shorter than requested', size: 2, pages: [[1, 2], [3]], finished: [false, true] },
    { why: 'nothing at all', pageSize: 3, pages: [[]], finished: [true] },
  ])('is $why', async ({ pages, finished, ...options }) => {
    const one = list(options)
    for (const [i, ids] of pages.entries()) {
      await (await one.start('next')).respond(...ids)
      expect(one.finished.value).toBe(finished[i])
    }
    expect(one.ids()).toEqual(pages.flat())
    await one.start('next')
    expect(one.requests.map(call => call.page)).toEqual(pages.map((_, i) => i + 1))
  })
})

it('treats a response without rows as an empty page, and a non-array as a failure', async () => {
  for (const [data, outcome] of [
    [undefined, 'empty'],
    [null, 'empty'],
    [{ oops: 1 }, 'failed'],
  ] as const) {
    const rows = ref<Row[]>([])
    const { next, finished, failure } = usePagedRows<Row, Result>(rows, {
      fetchPage: async () => ({ data }) as unknown as Result,
    })
    await next()
    expect([finished.value, Boolean(failure.value), rows.value]).toEqual([
      outcome === 'empty',
      outcome === 'failed',
      [],
    ])
  }
})

it('requests once, however often the end is reached', async () => {
  const one = list()
  await one.start('next')
  await one.start('next')
  expect(one.requests).toHaveLength(1)
})

it.each([
  { newer: 'reload', rowsMeanwhile: [] },
  { newer: 'refresh', rowsMeanwhile: [1, 2] },
] as const)(
  '$newer during a request aborts it; its late response changes nothing',
  async ({ newer, rowsMeanwhile }) => {
    const one = list()
    await (await one.start('next')).respond(1, 2)
    const older = await one.start('next')
    const settled = vi.fn()
    void one[newer]().then(settled)
    await flushPromises()
    expect(older.aborted).toBe(true)
    await older.respond(3, 4)
    expect(one.ids()).toEqual(rowsMeanwhile)
    expect(settled).not.toHaveBeenCalled()
    expect(one.failed).not.toHaveBeenCalled()
    await one.requests.at(-1)!.respond(7, 8)
    expect(one.ids()).toEqual([7, 8])
    expect(settled).toHaveBeenCalled()
    expect((await one.start('next')).page).toBe(2)
  },
)

it('settles a superseded call when the newer request ends', async () => {
  const one = list()
  const over = vi.fn()
  void one.next().then(over)
  await flushPromises()
  void one.reload()
  await flushPromises()
  expect(over).not.toHaveBeenCalled()
  await one.requests.at(-1)!.respond(1)
  expect(over).toHaveBeenCalled()
})

describe('after a failed page', () => {
  it('keeps the rows, ignores the end of the list and requests the same page on retry', async () => {
    const one = list()
    await (await one.start('next')).respond(1, 2)
    await (await one.start('next')).fail()
    expect([one.ids(), one.finished.value, one.failure.value?.kind]).toEqual([[1, 2], false, 'more'])
    expect(one.failed).toHaveBeenCalledOnce()
    await one.start('next')
    expect(one.requests).toHaveLength(2)
    await (await one.start('retry')).respond(3)
    expect([one.ids(), one.failure.value]).toEqual([[1, 2, 3], undefined])
  })

  it('is not empty when it was the first', async () => {
    const one = list()
    await (await one.start('next')).fail()
    expect([one.page.value, one.finished.value, one.failure.value?.kind]).toEqual([0, false, 'first'])
    expect((await one.start('retry')).page).toBe(1)
  })

  it('continues after the rows that a failed refresh kept, and tells of it until all are read again', async () => {
    const one = list()
    await (await one.start('next')).respond(1, 2)
    await (await one.start('refresh')).fail()
    expect(one.ids()).toEqual([1, 2])
    const next = await one.start('next')
    expect(next.page).toBe(2)
    await next.fail()
    expect(one.failure.value?.kind).toBe('more')
    await (await one.start('retry')).respond(3)
    expect([one.ids(), one.failure.value?.kind]).toEqual([[1, 2, 3], 'refresh'])
    await (await one.start('retry')).respond(0, 1)
    await (await one.start('next')).respond(2)
    expect([one.ids(), one.failure.value]).toEqual([[0, 1, 2], undefined])
  })
})

it('adds no row twice, ids compared as text, and keeps what the page put in', async () => {
  const one = list()
  await (await one.start('next')).respond(1, 2)
  one.rows.value.unshift({ id: 9 })
  one.rows.value.splice(1, 1)
  await (await one.start('next')).respond('2', 3)
  expect(one.ids()).toEqual([9, 2, 3])
})

it('a refresh keeps as many pages as it is asked for, shows them together, and ends where the list has become shorter', async () => {
  const one = list({ size: 2 })
  for (const ids of [
    [1, 2],
    [3, 4],
    [5, 6],
  ])
    await (await one.start('next')).respond(...ids)
  void one.refresh(3)
  await flushPromises()
  await one.requests.at(-1)!.respond(7, 1)
  expect(one.ids()).toEqual([1, 2, 3, 4, 5, 6])
  await one.requests.at(-1)!.respond(3)
  expect([one.ids(), one.page.value, one.finished.value]).toEqual([[7, 1, 3], 2, true])
})

it('an answer that was under way does not undo what was done meanwhile, and a later one counts again', async () => {
  const one = list()
  const change = effectScope().run(() => useRowChanges(one.rows))!
  await (await one.start('next')).respond(1, 2)
  const refresh = await one.start('refresh')
  change(() => (one.rows.value = one.rows.value.filter(row => row.id !== 2)))
  await refresh.respond(1, 2, 3)
  expect(one.ids()).toEqual([1, 3])
  await (await one.start('refresh')).respond(1, 2, 3)
  expect(one.ids()).toEqual([1, 2, 3])
})

it('clear drops the rows and the request, and starts no new one', async () => {
  const one = list()
  const running = await one.start('next')
  one.clear()
  await running.respond(1)
  expect([one.ids(), one.page.value, one.loading.value, one.requests.length]).toEqual([[], 0, undefined, 1])
})
