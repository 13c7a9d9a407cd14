import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { inScope } from '../../../tests/inScope'
import { markRead } from '@/utils/time/readTime'
import { useDeadline, type LoadDeadline } from './afterSale/useDeadline'
import CountdownTimer from './CountdownTimer.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

it('reports once for each count, and not for one that began at 0', async () => {
  const onDone = vi.fn()
  const timer = mount(CountdownTimer, { props: { sec: 0, record: {}, onDone } })
  await pass(3)
  expect(onDone).not.toHaveBeenCalled()

  // The second record has the same number, and still starts over.
  for (const count of [1, 2]) {
    await timer.setProps({ sec: 2, record: {} })
    expect(timer.text()).toBe('00:02')
    await pass(5)
    expect([timer.text(), onDone.mock.calls.length]).toEqual(['00:00', count])
  }
})

it('counts from the response for a row that is rendered later', async () => {
  const record = {}
  const onDone = vi.fn()
  const render = () => mount(CountdownTimer, { props: { sec: 60, record, onDone } })
  markRead({ data: [record] })
  await pass(20)
  const timer = render()
  expect(timer.text()).toBe('00:40')

  timer.unmount()
  await pass(50)
  expect(onDone).not.toHaveBeenCalled()
  expect(render().text()).toBe('00:00')
  await pass(0)
  expect(onDone).toHaveBeenCalledOnce()
})

it.each<[string, LoadDeadline, object]>([
  ['a numeric text', async () => ({ seconds: '65' }), { text: '1分3秒', hasPassed: false, hasFailed: false }],
  ['running out', async () => ({ seconds: 1 }), { text: '', hasPassed: true }],
  ['no seconds', async () => ({}), { hasPassed: true }],
  ['no number', async () => ({ seconds: 'soon' }), { text: '', hasPassed: true }],
  ['no record', async () => undefined, { hasPassed: false, hasFailed: true }],
  ['offline', () => Promise.reject({ code: 'device_no_network' }), { hasPassed: false, hasFailed: true }],
])("a form's deadline, two seconds on: %s", async (_, load, expected) => {
  const { scope, result } = await inScope(() => useDeadline(load))
  await pass(2.1)
  expect({ ...result }).toMatchObject(expected)
  scope.stop()
})
