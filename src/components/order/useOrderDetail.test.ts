import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { navigateBack, navigateTo } from '@shell/pages'
import { openPage } from '../../../tests/inPage'
import OrderDetailLayout from './OrderDetailLayout.vue'
import { useOrderDetail } from './useOrderDetail'

async function openDetail(hasId: boolean, fetch: () => Promise<{ data?: string }>) {
  const { global } = await openPage()
  function setup() {
    const resource = useOrderDetail(hasId, fetch)
    return () => h(OrderDetailLayout, { resource }, { default: () => resource.data })
  }
  const page = mount({ setup }, { global })
  await flushPromises()
  return page
}

async function leaveAndReturn() {
  await navigateTo({ url: '/pagesSearch/index' })
  await navigateBack()
  await flushPromises()
}

it('reads the order again on return, and keeps it if that fails', async () => {
  const fetch = vi.fn().mockResolvedValueOnce({ data: '待接单' }).mockResolvedValueOnce({ data: '进行中' })
  const page = await openDetail(true, fetch.mockRejectedValue({ code: 'busy' }))
  expect(page.text()).toBe('待接单')
  await leaveAndReturn()
  expect(page.text()).toBe('进行中')
  await leaveAndReturn()
  expect([page.text(), fetch.mock.calls.length]).toEqual(['进行中', 3])
})

it.each([
  ['no id', false, () => Promise.resolve({ data: '待接单' }), '未知的订单信息'],
  ['an unknown order', true, () => Promise.reject({ code: 'data_not_found' }), '数据不见了~'],
  ['a failure', true, () => Promise.reject({ code: 'busy', message: '系统繁忙' }), '系统繁忙点击重试'],
  ['a response without data', true, () => Promise.resolve({}), '加载失败，请稍后重试点击重试'],
])('tells of %s', async (_name, hasId, fetch, text) => {
  expect((await openDetail(hasId, fetch)).text()).toBe(text)
})
