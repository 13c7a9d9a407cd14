import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../tests/inPage'
import PayPassworddPopup from './PayPassworddPopup.vue'

vi.mock('@/utils/chat/imUtil')

async function openSheet(hasPayPwd: boolean) {
  const { frame, global } = await openPage()
  vi.spyOn(http, 'post').mockResolvedValue({ data: { hasPayPwd } } as never)
  const sheet = mount(PayPassworddPopup, { props: { showPopup: true }, global })
  await flushPromises()
  async function tap(keys: string) {
    for (const key of keys.split(' ')) {
      const buttons = [...frame.querySelectorAll('button')]
      buttons.find(button => (button.getAttribute('aria-label') ?? button.textContent.trim()) === key)!.click()
      await flushPromises()
    }
  }
  return { sheet, tap, dots: () => frame.querySelectorAll('.filled').length }
}

it.each([
  ['0 1 2 3 4 5 6 确认 确认', [['012345']], 0],
  ['1 2 3 4 5 确认', undefined, 5],
  ['删除 1 2 3 4 5 6 删除 0 确认', [['123450']], 0],
])('%s', async (keys, confirmed, left) => {
  const { sheet, tap, dots } = await openSheet(true)
  await tap(keys)
  expect([sheet.emitted('onConfirm'), dots()]).toEqual([confirmed, left])
})

it('hands over nothing without a pay password, and forgets the digits when dismissed', async () => {
  const toast = vi.spyOn(view, 'showToast')
  const { sheet, tap, dots } = await openSheet(false)
  await tap('1 2 3 4 5 6 确认 设置密码')
  expect(toast).toHaveBeenCalledWith('请设置支付密码~')
  expect([sheet.emitted('onConfirm'), sheet.emitted('close')]).toEqual([undefined, [[]]])
  await sheet.setProps({ showPopup: false })
  await sheet.setProps({ showPopup: true })
  expect(dots()).toBe(0)
})
