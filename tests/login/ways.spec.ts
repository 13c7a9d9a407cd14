import { expect, FIRST, test } from './fixtures'

/** A page behind the login, by a link with a query of its own. */
const TARGET = '/pagesMy/coupon?type=2&name=C%2B%2B'
const NOBODY = '新来的'

type Steps = Parameters<Parameters<typeof test>[2]>[0]
const identity =
  (button: string, name: string) =>
  async ({ loginBy, page }: Steps) => {
    await loginBy(button)
    await page.getByRole('button', { name, exact: true }).tap()
  }
/** An unlinked external account, which must bind a phone first. */
const newIdentity = (button: string) => async (steps: Steps) => {
  await identity(button, NOBODY)(steps)
  await steps.requestCode('13800000005')
  await steps.typeCode({ tel: '13800000005' })
}

const ways: Record<string, (steps: Steps) => Promise<void>> = {
  'an SMS code': async ({ loginBy, requestCode, typeCode }) => {
    await loginBy('手机号码登录')
    await requestCode()
    await typeCode()
  },
  'a password': async ({ loginBy, tap, top, typePassword }) => {
    await loginBy('手机号码登录')
    await tap('密码登录')
    await typePassword()
    await top.getByRole('textbox', { name: '手机号码' }).fill(FIRST)
    await tap('登录')
  },
  WeChat: identity('微信登录', '阿柚'),
  'a new WeChat': newIdentity('微信登录'),
  'the partner club': identity('Dorwane登录', '阿柚'),
  'a new club account': newIdentity('Dorwane登录'),
  Apple: identity('通过Apple登录', '阿柚'),
  'a new Apple account': newIdentity('通过Apple登录'),
}

for (const [name, login] of Object.entries(ways)) {
  test(`${name} leads to the page that required the login, and back into the app`, async ({
    page,
    open,
    top,
    sandbox,
    tap,
    loginBy,
    requestCode,
    typeCode,
    typePassword,
  }) => {
    if (name.includes('Apple')) await page.addInitScript(() => localStorage.setItem('shell:platform', '"ios"'))
    await open(TARGET)
    await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
    await login({ page, top, sandbox, tap, loginBy, requestCode, typeCode, typePassword } as Steps)
    await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')
    await expect.poll(() => new URL(page.url()).pathname + new URL(page.url()).search).toBe(TARGET)

    await page.goBack()
    await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  })
}

test('a new user sets a password, completes the guide and reaches the target page @iphone', async ({
  page,
  open,
  top,
  tap,
  loginBy,
  requestCode,
  typeCode,
  typePassword,
  sandbox,
}) => {
  const tel = '13900000001'
  await open(TARGET)
  await loginBy('手机号码登录')
  await requestCode(tel)
  await typeCode({ tel })
  await typePassword()
  await tap('确认')
  await tap('山海行纪')
  await tap('下一步')
  await tap('男')
  await tap('下一步')
  await page.goBack()
  await expect(top.getByRole('button', { name: '男' })).toHaveAttribute('aria-pressed', 'true')
  await tap('下一步')
  await tap('慢热')
  await tap('进入联盟')
  await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')
  await expect.poll(() => page.url()).toContain(TARGET)

  const year = new Date().getFullYear()
  expect(sandbox.world.gamerByTel(tel)).toMatchObject({
    sex: 'M',
    birthday: `${year}-1-1`,
    likeGameId: '1002',
    tagIds: ['100'],
  })
})

test("going back from the login doesn't open it again", async ({ open, top, tap }) => {
  await open('/pagesPassport/mvUnionLogin?redirectUrl=%2FpagesMy%2Fcoupon')
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
  await tap('返回')
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
})
