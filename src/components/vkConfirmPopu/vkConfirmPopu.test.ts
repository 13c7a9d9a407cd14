import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { pressBack } from '@shell/pages'
import { openPage } from '../../../tests/inPage'
import CusSwitch from '@/components/cusSwitch/CusSwitch.vue'
import VkConfirmPopu from './vkConfirmPopu.vue'

vi.mock('@/utils/chat/imUtil')

let place: Awaited<ReturnType<typeof openPage>>
beforeEach(async () => {
  place = await openPage()
})
const find = (selector: string) => place.frame.querySelector<HTMLElement>(selector)

it.each<[string, () => unknown, object, boolean]>([
  ['确认', () => find('.confirm-yes')!.click(), { confirm: [[]] }, true],
  ['取消', () => find('footer button')!.click(), { cancel: [['btn']] }, true],
  ['the close mark', () => find('.confirm-close')!.click(), { cancel: [[]] }, true],
  [
    'the mask',
    () =>
      vi.waitUntil(() => {
        find('.van-overlay')!.click()
        return find('.van-popup[inert]')
      }),
    { cancel: [[]] },
    false,
  ],
  ['a back press', () => pressBack(), { cancel: [[]] }, false],
])('%s emits; only the mask and a back press hide it at once', async (_name, press, events, open) => {
  const wrapper = mount(VkConfirmPopu, { props: { msg: '?', cancelIcon: true }, global: place.global })
  await vi.waitUntil(() => find('.confirm-yes'))
  await press()
  await flushPromises()
  expect(wrapper.emitted()).toEqual(events)
  expect(find('.van-popup')!.style.display).toBe(open ? '' : 'none')
})

it('a dialog that can only be confirmed stays on a back press', async () => {
  const wrapper = mount(VkConfirmPopu, {
    props: { msg: '?', showcancel: false, maskCloseAble: false },
    global: place.global,
  })
  await vi.waitUntil(() => find('.confirm-yes'))
  await pressBack()
  await flushPromises()
  expect([wrapper.emitted(), find('.van-popup')!.style.display]).toEqual([{}, ''])
})

it("a switch turns the page's own value before it reports the change", async () => {
  const on = ref(false)
  const seen: boolean[] = []
  const Page = defineComponent(
    () => () =>
      h(CusSwitch, {
        value: on.value,
        'onUpdate:value': (now: boolean) => {
          on.value = now
        },
        onChange: (now: boolean) => seen.push(now, on.value),
      }),
  )
  const wrapper = mount(Page)
  await wrapper.trigger('click')
  expect(seen).toEqual([true, true])
  on.value = false
  await flushPromises()
  expect(wrapper.attributes('aria-checked')).toBe('false')
})
