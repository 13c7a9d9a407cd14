import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { fillGaps, useListHead } from './useListHead'

vi.mock('@/utils/chat/imUtil')

it('never shows less than it did, and asks again for what failed once the line is back', async () => {
  const answers = [undefined, ['a'], undefined, ['b']]
  const ask = vi.fn(async () => {
    const data = answers.shift()
    if (!data) throw Object.assign(new Error('offline'), { code: 'device_no_network' })
    return { code: 'succ', data }
  })
  const { head, load } = useListHead(ask, [])
  expect(head.value).toBeUndefined()
  const seen = []
  for (const step of [() => {}, fillGaps, fillGaps, load, fillGaps]) {
    void step()
    await flushPromises()
    seen.push(head.value)
  }
  expect(seen).toEqual([[], ['a'], ['a'], ['a'], ['b']])
})
