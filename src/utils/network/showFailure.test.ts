import { expect, it, vi } from 'vitest'
import { view } from '@/utils/ui/viewUtil'
import { http, markToasted } from './http'
import { showFailure } from './showFailure'

vi.mock('@/utils/chat/imUtil')

const toasted = { message: '网关超时' }
markToasted(toasted)

it.each([
  ['a refusal', { code: 'busy', message: '系统繁忙' }, ['系统繁忙']],
  ['an answer without a code', { message: '网关超时' }, ['网关超时']],
  ['the same, told by the client', toasted, []],
  ['an answer without any text', {}, ['操作失败，请稍后重试']],
  ['a bug', new TypeError('x is undefined'), ['操作失败，请稍后重试']],
  ['nothing', undefined, []],
])('%s is told once, in words for users', (_, error, told) => {
  vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' }) // it is reported too
  const toast = vi.spyOn(view, 'showToast').mockReset().mockResolvedValue(undefined)
  showFailure(error)
  expect(toast.mock.calls.flat()).toEqual(told)
})
