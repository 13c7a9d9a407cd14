import { expect, FIRST, test } from './fixtures'
import { button } from '../steps'

test('a post that is refused because the login has ended waits for its author', async ({
  phone,
  sandbox,
  loginByCode,
}) => {
  const { top } = phone
  await phone.loginAs('阿柚')
  await phone.open('/pagesPost/releasePage')
  await top.getByLabel('正文').fill('周末一起开黑吗')
  sandbox.faults.add({ path: '/post/publishPost', body: { code: 'invalidticket', message: '登录已过期' }, times: 1 })
  await button(top, '发布').tap()
  await loginByCode(FIRST)
  await button(top, '首页').tap()
  await button(top, '重新发布').tap()
  await expect(top.getByLabel('正文')).toHaveValue('周末一起开黑吗')
})
