import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { readNotificationPermission } from '@/utils/platform/notificationPermission'
import { openPage } from '../../../tests/inPage'
import VkNotice from './vkNotice.vue'

vi.mock('@/utils/platform/notificationPermission')

async function banner(hasRight: boolean | null) {
  vi.mocked(readNotificationPermission).mockResolvedValue({ hasRight, hasLock: null })
  const view = mount(VkNotice, { global: (await openPage()).global })
  await flushPromises()
  return view
}

test('the banner shows only when notifications are known to be off, and stays away once closed', async () => {
  for (const hasRight of [true, null]) expect((await banner(hasRight)).text()).toBe('')
  const shown = await banner(false)
  expect(shown.text()).toContain('开启推送通知')
  await shown.get('[aria-label="关闭"]').trigger('click')
  expect([shown.text(), (await banner(false)).text()]).toEqual(['', ''])
})
