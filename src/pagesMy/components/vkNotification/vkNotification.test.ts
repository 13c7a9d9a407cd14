import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { providePlugin } from '@shell/container'
import { device, type Platform } from '@shell/device'
import { openPage } from '../../../../tests/inPage'
import VkNotification from './vkNotification.vue'

function playPhone(platform: Platform, notificationAuthorized: string | undefined, lock: number | Promise<never>) {
  device.setPlatform(platform)
  providePlugin('permissions', { authorisations: () => Promise.resolve({ notificationAuthorized }) } as never)
  providePlugin('push', { lockScreenPermission: () => Promise.resolve(lock) } as never)
}
afterEach(() => {
  vi.useRealTimers()
  device.setPlatform(undefined)
  providePlugin('permissions', undefined)
  providePlugin('push', undefined)
})

async function openPopup() {
  const { frame, global } = await openPage()
  return { frame, popup: mount(VkNotification, { global }) }
}

it.each([
  ['ios', 'denied', 2, '检测到通知权限未开', 1, false],
  ['ios', undefined, 0, '检测到通知权限未开', 1, false],
  ['android', 'denied', 2, '检测到通知、锁屏/横幅权限未开', 2, false],
  ['android', 'authorized', 2, '检测到锁屏/横幅权限未开', 2, true],
] as const)('%s, %s, lock screen %d: %s', async (platform, state, lock, message, rows, canStart) => {
  const { frame, popup } = await openPopup()
  playPhone(platform, state, lock)
  await popup.vm.showNotice()
  await flushPromises()
  expect(frame.textContent).toContain(message)
  expect(frame.querySelectorAll('.permission')).toHaveLength(rows)
  frame.querySelector<HTMLElement>('.vk-btn')!.click()
  expect(!!popup.emitted('confirm')).toBe(canStart)
  expect(popup.emitted('noticeHandle')).toBeUndefined()
})

it('goes by the newest finding, and does not wait for a silent plug-in', async () => {
  const { frame, popup } = await openPopup()
  playPhone('android', 'denied', 2)
  await popup.vm.showNotice(false)

  vi.useFakeTimers()
  playPhone('android', 'authorized', new Promise<never>(() => {}))
  void popup.vm.showNotice()
  await vi.advanceTimersByTimeAsync(1000)
  expect(popup.emitted('noticeHandle')).toEqual([[{ hasRight: true, hasLock: null }]])
  expect(frame.textContent).toBe('')
})
