import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { toast } from './dialogs'
import { lazy, lazyPane } from './lazy'

afterEach(() => {
  vi.useRealTimers()
})

it('retries a failed import and renders once it loads', async () => {
  vi.useFakeTimers()
  const load = vi
    .fn<() => Promise<{ render: () => string }>>()
    .mockRejectedValueOnce(new TypeError('offline'))
    .mockRejectedValueOnce(new TypeError('offline'))
  load.mockResolvedValue({ render: () => '弹层' })
  const Late = lazy(load)
  const wrapper = mount(() => h('p', h(Late)))
  await flushPromises()
  expect(wrapper.text()).toBe('')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(wrapper.text()).toBe('弹层')
  expect(load).toHaveBeenCalledTimes(3)
})

it('shows a loading indicator while a pane loads', async () => {
  vi.useFakeTimers()
  let finishLoading = (_: { render: () => string }) => {}
  const Pane = lazyPane(
    () =>
      new Promise<{ render: () => string }>(resolve => {
        finishLoading = resolve
      }),
  )
  const wrapper = mount(() => h('p', h(Pane)))
  await vi.advanceTimersByTimeAsync(1000)
  expect(wrapper.find('[role=status]').exists()).toBe(true)
  finishLoading({ render: () => '圈子' })
  await flushPromises()
  expect(wrapper.html()).toBe('<p>圈子</p>')
})

it('tells whoever waits for it that it may never come, however late they open it', async () => {
  vi.useFakeTimers()
  const Sheet = lazy(() => Promise.reject(new TypeError('gone')))
  const Page = ({ show }: { show: boolean }) => h('p', { class: 'top' }, h(Sheet, { show }))
  const wrapper = mount(Page, { props: { show: false }, attachTo: document.body })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(toast.show).toBe(false)
  await wrapper.setProps({ show: true })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(toast.show).toBe(true)
})
