import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { setForeground } from '@shell/pages'
import { session } from '@/utils/session/session'
import { openPage } from '../../../../tests/inPage'
import { useMyCoupons } from './useMyCoupons'

const { get } = vi.hoisted(() => ({ get: vi.fn() }))
vi.mock('@/utils/chat/imUtil')
vi.mock('@/utils/network/http', async original => ({ ...(await original()), http: { get } }))

afterEach(() => {
  vi.useRealTimers()
  setForeground(true)
})

/** Opens the wallet with a usable coupon for each remaining time; returns a reader of their validity lines. */
async function openWallet(...times: number[]) {
  const { global } = await openPage()
  session.userToken('token')
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  get.mockResolvedValue({ data: times.map(remainingTime => ({ type: 'KSY', endDt: '明天', remainingTime })) })
  let wallet: ReturnType<typeof useMyCoupons>
  mount({ setup: () => void (wallet = useMyCoupons('')), render: () => null }, { global })
  return () => wallet.coupons.value.map(({ validity }) => validity)
}

test('coupons count down through their last day and leave when they expire', async () => {
  const lines = await openWallet(86_401, 2, 0)
  await flushPromises()
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual(['明天前有效', '00小时00分01秒后过期', ''])
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual(['23小时59分59秒后过期', ''])
})

test('a response that reaches a hidden page starts no countdown', async () => {
  const lines = await openWallet(2)
  setForeground(false)
  await flushPromises()
  vi.advanceTimersByTime(5000)
  expect(lines()).toEqual(['00小时00分02秒后过期'])
})
