import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { navigateBack } from '@shell/pages'
import type { ApiResult } from '@/api/common'
import { useAppStore } from '@/store'
import { http } from '@/utils/network/http'
import type { IdentityFlags } from '@/api/gamerCenter'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import VkRealName from './vkRealName.vue'

vi.mock('@/utils/chat/imUtil')

let place: Awaited<ReturnType<typeof openPage>>
beforeEach(async () => {
  place = await openPage()
})
const dialog = () => place.frame.querySelector('h3')?.textContent
const tap = async (text: string) => {
  ;[...place.frame.querySelectorAll('button')].find(button => button.textContent === text)!.click()
  await flushPromises()
}

async function judge(
  reply: Partial<ApiResult<IdentityFlags>> | Error,
  keys: IdentityFlags = { isSmrz: true, isConnectDw: true },
) {
  vi.spyOn(http, 'post').mockImplementation((() =>
    reply instanceof Error ? Promise.reject(reply) : Promise.resolve(reply)) as never)
  const wrapper = mount(VkRealName, { props: { hasTabbar: true }, global: place.global })
  const callback = vi.fn()
  await wrapper.vm.judge(keys, callback)
  await vi.dynamicImportSettled()
  await flushPromises()
  expect(callback).toHaveBeenCalledOnce()
  return { wrapper, passed: callback.mock.calls[0]![0] as boolean }
}

it.each<[string, Partial<ApiResult<IdentityFlags>> | Error, boolean, string | undefined]>([
  ['everything holds', { data: { isSmrz: true, isConnectDw: true } }, true, undefined],
  ['the first thing missing is asked for', { data: {} }, false, '实名认证'],
  ['the second is missing', { data: { isSmrz: true, isConnectDw: false } }, false, '绑定Dorwane'],
  ['no data', {}, false, undefined],
  ['no response', new Error('offline'), false, undefined],
])('calls back once: %s', async (_name, reply, passed, title) => {
  expect((await judge(reply)).passed).toBe(passed)
  expect(dialog()).toBe(title)
})

it('fails an unknown flag without a dialog', async () => {
  expect((await judge({ data: {} }, { isSign: true })).passed).toBe(false)
  expect(dialog()).toBeUndefined()
})

it('hides the tab bar while the dialog is open, and leads on', async () => {
  const { wrapper } = await judge({ data: {} }, { isConnectZFB: true })
  expect(useAppStore().hideTabbar).toBe(true)
  await tap('去绑定')
  await settled()
  expect(useAppStore().hideTabbar).toBe(false)
  expect(openUrls()).toContain('/pagesMy/setting/accountSecurity')

  await navigateBack()
  await wrapper.vm.judge({ isSmrz: true }, () => {})
  await flushPromises()
  expect(useAppStore().hideTabbar).toBe(true)
  wrapper.unmount()
  expect(useAppStore().hideTabbar).toBe(false)
})
