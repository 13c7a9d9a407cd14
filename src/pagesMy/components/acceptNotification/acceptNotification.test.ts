import { mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { openPage } from '../../../../tests/inPage'
import AcceptNotification from './acceptNotification.vue'

const order = (imGroupId: string) => ({ businessID: 'stdsrv_new_order', imGroupId, countDownSec: 90 })

it('confirms the newest order once when its time is up, and never one that was withdrawn', async () => {
  const { frame, global } = await openPage()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const notice = mount(AcceptNotification, { global })

  notice.vm.show(order('withdrawn'))
  notice.vm.cancel()
  await vi.advanceTimersByTimeAsync(100_000)
  notice.vm.show(order('older'))
  await vi.advanceTimersByTimeAsync(60_000)
  notice.vm.show(order('newer'))
  await vi.advanceTimersByTimeAsync(500)
  expect(frame.textContent).toContain('90秒')
  await vi.advanceTimersByTimeAsync(89_000)
  expect(notice.emitted('confirm')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(notice.emitted('confirm')).toEqual([[order('newer')]])
})
