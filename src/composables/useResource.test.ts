import { flushPromises } from '@vue/test-utils'
import { effectScope, nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { useResource } from './useResource'

vi.mock('@/utils/chat/imUtil')

const OFFLINE = { code: 'device_no_network' }
const GONE = { code: 'data_not_found' }
type Outcome = { data?: unknown } | { code: string }

function setup(options?: Parameters<typeof useResource>[1]) {
  const requests: ((outcome: Outcome) => void)[] = []
  const fetch = () =>
    new Promise<{ data?: unknown }>((resolve, reject) => {
      requests.push(outcome => ('code' in outcome ? reject(outcome) : resolve(outcome)))
    })
  const scope = effectScope()
  const resource = scope.run(() => useResource(fetch, options))!
  async function respond(outcome: Outcome, index = -1) {
    requests.at(index)!(outcome)
    await flushPromises()
  }
  return { resource, requests, respond, scope, shown: () => [resource.state, resource.data] }
}

it.each<[string, Outcome, unknown[], unknown[]]>([
  ['data', { data: 'b' }, ['ready', 'b'], ['ready', 'b']],
  ['0', { data: 0 }, ['ready', 0], ['ready', 0]],
  ['no data', { data: null }, ['empty', undefined], ['empty', undefined]],
  ['a failure', OFFLINE, ['ready', 'a'], ['failed', undefined]],
  ['an impossible id', { code: 'bad_address' }, ['gone', undefined], ['gone', undefined]],
  ['not found', GONE, ['gone', undefined], ['gone', undefined]],
])('%s, after a refresh and after a reload', async (_, outcome, refreshed, reloaded) => {
  const { resource, respond, shown } = setup()
  await respond({ data: 'a' })
  void resource.refresh()
  expect(shown()).toEqual(['ready', 'a'])
  await respond(outcome)
  expect(shown()).toEqual(refreshed)
  void resource.reload()
  expect(shown()).toEqual(['loading', undefined])
  await respond(outcome)
  expect(shown()).toEqual(reloaded)
})

it('a sheet requests only while open, and never shows the previous record', async () => {
  const [id, open] = [ref(1), ref(false)]
  const { requests, respond, shown } = setup({ key: () => [id.value], enabled: () => open.value })
  expect(requests).toHaveLength(0)
  open.value = true
  await nextTick()
  await respond({ data: 'one' })
  open.value = false
  await nextTick()
  open.value = true
  await nextTick()
  expect([requests.length, ...shown()]).toEqual([2, 'ready', 'one'])

  open.value = false
  id.value = 2
  await nextTick()
  await respond({ data: 'one, late' })
  expect([requests.length, ...shown()]).toEqual([2, 'idle', undefined])
})

it('only the newest response counts, ends every wait, and is ignored after the component is gone', async () => {
  const { resource, respond, scope, shown } = setup()
  const waits = [resource.refresh(), resource.refresh()]
  await respond({ data: 'new' })
  await respond({ data: 'old' }, 1)
  await Promise.all(waits)
  const last = resource.refresh()
  scope.stop()
  await respond({ data: 'late' })
  await last
  expect(shown()).toEqual(['ready', 'new'])
})

it('a patch shows at once, and an older response does not undo it', async () => {
  const { resource, requests, respond } = setup()
  await respond({ data: { name: 'old' } })
  resource.patch({ name: 'first' })
  expect(requests).toHaveLength(1)
  void resource.refresh()
  resource.patch({ name: 'second' })
  await respond({ data: { name: 'first' } }, 1)
  expect([resource.data, requests.length]).toEqual([{ name: 'second' }, 3])
})

it('a tap that needs the data waits for the request under way, and learns that there is none', async () => {
  const { resource, requests, respond } = setup()
  const early = resource.need()
  expect(requests).toHaveLength(1)
  await respond({ data: 'a' })
  expect(await early).toBe('a')

  void resource.reload()
  const missing = expect(resource.need()).rejects.toEqual(GONE)
  await respond(GONE)
  await missing
})
