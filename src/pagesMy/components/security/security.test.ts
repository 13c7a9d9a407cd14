import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import * as pages from '@shell/pages'
import { storage } from '@shell/storage'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../../tests/inPage'
import AccountSecurity from '../../setting/accountSecurity.vue'
import PayPassword from '../../setting/payPassword.vue'

vi.mock('@/utils/chat/imUtil')

it('returns to whoever asked for a binding once a reload shows one', async () => {
  const { page, global } = await openPage()
  const get = vi.spyOn(http, 'get').mockResolvedValue({ data: { isConnectZFB: false } } as never)
  storage.set('bindRedirectUrl', '/pagesPost/postDetail?postId=5')
  mount(AccountSecurity, { global })
  await flushPromises()
  expect(openUrls()).toEqual([page.url])

  get.mockResolvedValue({ data: { isConnectZFB: true } } as never)
  pages.setForeground(false)
  await flushPromises()
  pages.setForeground(true)
  await flushPromises()
  await settled()
  expect(openUrls()).toEqual(['/pagesPost/postDetail?postId=5'])
  expect(storage.get('bindRedirectUrl')).toBeUndefined()
})

it.each([
  [false, '/payPwd/createPayPwd', { idCard: '' }],
  [true, '/payPwd/updatePayPwd', { idCard: '99', newPwd: '123456' }],
])('with a pay password: %s; saves to %s, once, and only after a code was sent', async (hasPayPwd, path, more) => {
  const { global } = await openPage()
  session.userToken('token')
  vi.spyOn(http, 'get').mockImplementation(((url: string) =>
    Promise.resolve({ data: url.includes('Sms') ? 'sms-token' : { tel: '13800000001', hasPayPwd } })) as never)
  const post = vi
    .spyOn(http, 'post')
    .mockClear()
    .mockResolvedValue({} as never)
  const form = mount(PayPassword, { global })
  await flushPromises()
  const submit = form.get('.vk-btn')
  const values = { 验证码: '1234', 身份证号码: '99', 新密码: '123456', 确认密码: '123456' }
  for (const [label, value] of Object.entries(values)) {
    const field = form.find(`[aria-label="${label}"]`)
    expect(field.exists()).toBe(label !== '身份证号码' || hasPayPwd)
    if (field.exists()) await field.setValue(value)
  }
  expect(submit.attributes()).toHaveProperty('disabled')
  await form.get('.send-code').trigger('click')
  await flushPromises()
  await submit.trigger('click')
  await submit.trigger('click')
  await flushPromises()
  expect(post.mock.calls.map(([url, body]) => [url, body])).toEqual([
    [path, { smsCode: '1234', smsToken: 'sms-token', pwd: '123456', pwdTwo: '123456', ...more }],
  ])
})
