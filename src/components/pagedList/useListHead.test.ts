import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { useListHead } from './useListHead'

vi.mock('@/utils/imUtil')

it('never shows less than it did, and asks again for what failed once the line is back', async () => {
  const answers = [undefined, ['a'], undefined, ['b']]
  const ask = vi.fn(async () => {
    const data = answers.shift()
    if (!data) throw new Error('offline')
    return { code: 'succ', data }
  })
  const { head, load, fillGap } = useListHead(ask, [])
  expect(head.value).toBeUndefined()
  const seen = []
  for (const step of [() => {}, fillGap, fillGap, load, fillGap]) {
    void step()
    await flushPromises()
    seen.push(head.value)
  }
  expect(seen).toEqual([[], ['a'], ['a'], ['a'], ['b']])
})
