import { test as base } from '../fixtures'

export const FIRST = '13800000001'
export const PASSWORD = 'velt1234'

interface Login {
  tap: (button: string) => Promise<void>
  /** Ticks the agreement on the login page and chooses a method. */
  loginBy: (button: string) => Promise<void>
  requestCode: (tel?: string) => Promise<void>
  /** Types the code that the phone with this number shows, or another one. */
  typeCode: (options?: { tel?: string; wrong?: boolean }) => Promise<void>
  typePassword: (password?: string) => Promise<void>
  /** Logs in with a code, from the login page. */
  loginByCode: (tel?: string) => Promise<void>
}

export const test = base.extend<Login>({
  tap: ({ top }, use) => use(name => top.getByRole('button', { name, exact: true }).tap()),
  loginBy: ({ top, tap }, use) =>
    use(async button => {
      await top.getByRole('checkbox', { name: '同意协议' }).tap()
      await tap(button)
    }),
  requestCode: ({ top, tap }, use) =>
    use(async (tel = FIRST) => {
      // The page before may have a phone field too.
      await top.getByRole('button', { name: '发送验证码' }).waitFor()
      await top.getByRole('textbox', { name: '手机号码' }).fill(tel)
      await tap('发送验证码')
    }),
  typeCode: ({ top, sandbox }, use) =>
    use(async ({ tel = FIRST, wrong = false } = {}) => {
      const boxes = top.getByRole('textbox', { name: '验证码' })
      await boxes.waitFor()
      const code = sandbox.sms.codeFor(tel)!
      await boxes.fill(!wrong ? code : code === '0000' ? '1111' : '0000')
    }),
  typePassword: ({ top }, use) =>
    use((password = PASSWORD) => top.getByRole('textbox', { name: '密码', exact: true }).fill(password)),
  loginByCode: ({ page, loginBy, requestCode, typeCode }, use) =>
    use(async (tel = FIRST) => {
      await loginBy('手机号码登录')
      await requestCode(tel)
      // Once it is on the screen, the text message leaves when its code is typed.
      await page.getByRole('button', { name: /^【Veltorix】验证码/ }).waitFor()
      await typeCode({ tel })
    }),
})
export { expect } from '@playwright/test'
