import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { retryListHeads, useListHead } from './useListHead'

vi.mock('@/utils/chat/imUtil')

it('keeps its data on a failure, and retries once the server answers again', async () => {
  const responses = [undefined, ['a'], undefined, ['b']]
  const codes = ['device_no_network', 'http_status_not_ok']
  const request = vi.fn(async () => {
    const data = responses.shift()
    if (!data) throw Object.assign(new Error('no answer'), { code: codes.shift() })
    return { code: 'succ', data }
  })
  const { head, load } = effectScope().run(() => useListHead(request, []))!
  expect(head.value).toBeUndefined()
  const seen = []
  for (const step of [() => {}, retryListHeads, retryListHeads, load, retryListHeads]) {
    void step()
    await flushPromises()
    seen.push(head.value)
  }
  expect(seen).toEqual([[], ['a'], ['a'], ['a'], ['b']])
})
