import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { openPage } from '../../../tests/inPage'
import PagedList from './PagedList.vue'

vi.mock('@/utils/chat/imUtil')

it('adds a row again only when it is known by its id', async () => {
  const { global } = await openPage()
  const rows = [{ id: 1 }, { text: '推广' }]
  const wrapper = mount(PagedList<{ id?: number; text?: string }>, {
    global,
    props: { api: async () => ({ data: structuredClone(rows) }), rowKey: 'id', rows: [] },
  })
  await flushPromises()
  await wrapper.setProps({ rows: wrapper.emitted<[typeof rows]>('update:rows')!.at(-1)![0] })
  await (wrapper.vm as unknown as { next(): Promise<void> }).next()
  expect(wrapper.emitted('update:rows')!.at(-1)).toEqual([[...rows, { text: '推广' }]])
})
