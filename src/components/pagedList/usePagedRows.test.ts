import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { usePagedRows, type PageAnswer } from './usePagedRows'

interface Row {
  id: number | string
}
type Answer = PageAnswer<Row>
const rowsOf = (...ids: (number | string)[]) => ids.map(id => ({ id }))

/** A list whose requests are answered by hand. */
function list(options: { size?: number; pageSize?: number } = {}) {
  const asked: {
    page: number
    aborted: boolean
    answer: (...ids: (number | string)[]) => Promise<unknown>
    fail: () => Promise<unknown>
  }[] = []
  const rows = ref<Row[]>([])
  const loaded = vi.fn()
  const failed = vi.fn()
  const state = usePagedRows<Row, Answer>(rows, {
    ask(page) {
      const { promise, resolve, reject } = withResolvers<Answer>()
      const call = {
        page,
        aborted: false,
        answer: (...ids: (number | string)[]) => {
          resolve({ data: rowsOf(...ids), pageSize: options.pageSize })
          return flushPromises()
        },
        fail: () => {
          reject(new Error('offline'))
          return flushPromises()
        },
      }
      asked.push(call)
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
    return asked.at(-1)!
  }
  return { ...state, rows, ids, asked, start, loaded, failed }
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
    { why: 'an empty page', answered: [[1, 2], []], finished: [false, true] },
    { why: 'a page shorter than its own size', pageSize: 3, answered: [[1, 2, 3], [4]], finished: [false, true] },
    { why: 'a page shorter than asked for', size: 2, answered: [[1, 2], [3]], finished: [false, true] },
    { why: 'nothing at all', pageSize: 3, answered: [[]], finished: [true] },
  ])('is $why', async ({ answered, finished, ...options }) => {
    const one = list(options)
    for (const [i, ids] of answered.entries()) {
      await (await one.start('next')).answer(...ids)
      expect(one.finished.value).toBe(finished[i])
    }
    expect(one.ids()).toEqual(answered.flat())
    await one.start('next')
    expect(one.asked.map(call => call.page)).toEqual(answered.map((_, i) => i + 1))
  })
})

it('takes an answer without rows for an empty page, and one that is no list for a failure', async () => {
  for (const [data, outcome] of [
    [undefined, 'empty'],
    [null, 'empty'],
    [{ oops: 1 }, 'failed'],
  ] as const) {
    const rows = ref<Row[]>([])
    const { next, finished, failure } = usePagedRows<Row, Answer>(rows, {
      ask: async () => ({ data }) as unknown as Answer,
    })
    await next()
    expect([finished.value, Boolean(failure.value), rows.value]).toEqual([
      outcome === 'empty',
      outcome === 'failed',
      [],
    ])
  }
})

it('asks once, however often the end is reached', async () => {
  const one = list()
  await one.start('next')
  await one.start('next')
  expect(one.asked).toHaveLength(1)
})

it.each([
  { newer: 'reload', rowsMeanwhile: [] },
  { newer: 'refresh', rowsMeanwhile: [1, 2] },
] as const)(
  '$newer during a request gives that up; its late answer changes nothing',
  async ({ newer, rowsMeanwhile }) => {
    const one = list()
    await (await one.start('next')).answer(1, 2)
    const older = await one.start('next')
    const settled = vi.fn()
    void one[newer]().then(settled)
    await flushPromises()
    expect(older.aborted).toBe(true)
    await older.answer(3, 4)
    expect(one.ids()).toEqual(rowsMeanwhile)
    expect(settled).not.toHaveBeenCalled()
    expect(one.failed).not.toHaveBeenCalled()
    await one.asked.at(-1)!.answer(7, 8)
    expect(one.ids()).toEqual([7, 8])
    expect(settled).toHaveBeenCalled()
    expect((await one.start('next')).page).toBe(2)
  },
)

it('lets everybody who waits for a replaced request go on once the list rests', async () => {
  const one = list()
  const over = vi.fn()
  void one.next().then(over)
  await flushPromises()
  void one.reload()
  await flushPromises()
  expect(over).not.toHaveBeenCalled()
  await one.asked.at(-1)!.answer(1)
  expect(over).toHaveBeenCalled()
})

describe('after a failed page', () => {
  it('keeps the rows, ignores the end of the list and takes the same page up again on retry', async () => {
    const one = list()
    await (await one.start('next')).answer(1, 2)
    await (await one.start('next')).fail()
    expect([one.ids(), one.finished.value, one.failure.value?.asked]).toEqual([[1, 2], false, 'more'])
    expect(one.failed).toHaveBeenCalledOnce()
    await one.start('next')
    expect(one.asked).toHaveLength(2)
    await (await one.start('retry')).answer(3)
    expect([one.ids(), one.failure.value]).toEqual([[1, 2, 3], undefined])
  })

  it('is not empty when it was the first', async () => {
    const one = list()
    await (await one.start('next')).fail()
    expect([one.page.value, one.finished.value, one.failure.value?.asked]).toEqual([0, false, 'first'])
    expect((await one.start('retry')).page).toBe(1)
  })

  it('goes on behind the rows that a failed refresh left', async () => {
    const one = list()
    await (await one.start('next')).answer(1, 2)
    await (await one.start('refresh')).fail()
    expect(one.ids()).toEqual([1, 2])
    expect((await one.start('next')).page).toBe(2)
  })
})

it('adds no row twice, ids compared as text, and keeps what the page put in', async () => {
  const one = list()
  await (await one.start('next')).answer(1, 2)
  one.rows.value.unshift({ id: 9 })
  one.rows.value.splice(1, 1)
  await (await one.start('next')).answer('2', 3)
  expect(one.ids()).toEqual([9, 2, 3])
})

it('clear drops rows and request, and nothing is asked until told so', async () => {
  const one = list()
  const running = await one.start('next')
  one.clear()
  await running.answer(1)
  expect([one.ids(), one.page.value, one.asking.value, one.asked.length]).toEqual([[], 0, undefined, 1])
})
