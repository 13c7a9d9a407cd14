import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { vi } from 'vitest'
import type { Component } from 'vue'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from './inPage'

/** Opens a sheet that has `v-model:show` on a page. Its posts succeed, and its reads answer with `read`. */
export async function openSheet(component: Component, props: object, read: (input: object) => unknown = () => {}) {
  const { frame, global } = await openPage()
  const post = vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' } as never)
  vi.spyOn(http, 'get').mockImplementation((async (_path: string, input: object) => ({
    data: await read(input),
  })) as never)
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  const wrapper = mount(component, {
    global,
    props: { ...props, show: true, 'onUpdate:show': (show: boolean) => set({ show }) },
  })
  const set = (changed: object): Promise<unknown> => wrapper.setProps(changed).then(flushPromises)
  await flushPromises()

  const sheet = new DOMWrapper(frame)
  const button = (name: string) =>
    sheet.findAll('button').find(one => (one.attributes('aria-label') ?? one.text()) === name)
  async function tap(...names: string[]) {
    for (const name of names) await button(name)!.trigger('click')
    await flushPromises()
  }
  async function reopen(changed: object = {}) {
    await set({ show: false })
    await set({ ...changed, show: true })
  }
  return { wrapper, sheet, post, toast, button, tap, reopen, textarea: () => sheet.get('textarea') }
}
