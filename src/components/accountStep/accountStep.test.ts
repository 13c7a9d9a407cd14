import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { isPhone, phoneDigits, shownPhone } from './phoneNumber'
import { useResendCooldown } from './resendCooldown'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it.each([
  ['13800000001', '13800000001', true],
  ['138 0000 0001', '13800000001', true],
  ['+86 138-0000-0001', '13800000001', true],
  ['008613800000001', '13800000001', true],
  ['86123', '86123', false],
  ['12800000001', '12800000001', false],
  ['138000000012', '13800000001', true],
])('"%s" is taken as %s; a phone number: %s', (text, digits, valid) => {
  expect(phoneDigits(text)).toBe(digits)
  expect(isPhone(phoneDigits(text))).toBe(valid)
})

it.each([
  ['13800000001', '13800000001'],
  ['138****0001', '138****0001'],
  ['13800000001 请致电客服', ''],
])('a link says "%s"; shown is "%s"', (text, shown) => expect(shownPhone(text)).toBe(shown))

it('another code can be sent 60 s after the last one, also when the phone slept meanwhile', () => {
  const scope = effectScope()
  const { codeTime, isOver, start } = scope.run(useResendCooldown)!
  const after = (ms: number) => {
    vi.advanceTimersByTime(ms)
    return [codeTime.value, isOver.value]
  }

  start()
  expect(after(900)).toEqual(['重新发送', false])
  expect(after(200)).toEqual(['59秒后可重新发送', false])
  expect(after(58_800)).toEqual(['1秒后可重新发送', false])
  expect(after(100)).toEqual(['重新发送', true])

  start()
  vi.setSystemTime(Date.now() + 45_000)
  expect(after(100)).toEqual(['15秒后可重新发送', false])
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
