import type { Sandbox } from '../../sandbox/app'
import { chatOn } from '../chat/fixtures'
import { expect, test as base } from '../login/fixtures'
import { button, closeUnsure, dialogWith, gate, loseResponses, setVisibility } from '../steps'

const TEL = '13800000007'
const NEW_TEL = '13911112222'

/** The next request to this path fails in a way that the app reports. */
const failOnce = (sandbox: Sandbox, path: string) =>
  sandbox.faults.add({ path, body: { code: 'error', message: '系统繁忙' }, times: 1 })

function expectNoSecrets({ reports, sms }: Sandbox) {
  const text = JSON.stringify([reports.errors, reports.pageViews])
  expect(text).toContain('系统繁忙')
  for (const tel of [TEL, NEW_TEL]) {
    expect(text).not.toContain(tel)
    expect(text).not.toContain(`"${sms.codeFor(tel)}"`)
  }
  expect(text).not.toMatch(/(token|sid)=\w/i)
}

/** From the login to the page that waits for the new number's code. */
const test = base.extend<{ requestNewPhone: () => Promise<void> }>({
  requestNewPhone: ({ top, tap, open, loginAs, typeCode }, use) =>
    use(async () => {
      await loginAs('风见')
      await open('/pagesMy/setting/accountSecurity')
      await button(top, `绑定手机号 ${TEL}`).tap()
      await tap('发送验证码')
      await typeCode({ tel: TEL })
      await expect(button(top, '下一步')).toBeVisible()
      await top.getByRole('textbox', { name: '手机号码' }).fill(NEW_TEL)
      await tap('下一步')
    }),
})

test('link the club and Alipay, and unlink the club', async ({ page, context, top, tap, open, loginAs, sandbox }) => {
  await loginAs('风见')
  await open('/pagesMy/setting/accountSecurity')
  await button(top, '绑定Dorwane 去绑定').tap()
  await page.getByRole('button', { name: '新来的' }).tap()
  await expect(button(top, '绑定Dorwane 已绑定')).toBeVisible()

  await button(top, '绑定支付宝 去绑定').tap()
  const [alipay] = await Promise.all([
    context.waitForEvent('page'),
    page.getByRole('button', { name: '同意', exact: true }).tap(),
  ])
  await expect(alipay.getByText('绑定成功,请返回APP操作~')).toBeVisible()
  await alipay.close()
  await setVisibility(page, 'hidden')
  await setVisibility(page, 'visible')
  await expect(button(top, '绑定支付宝 已绑定')).toBeDisabled()

  await button(top, '绑定Dorwane 已绑定').tap()
  await button(dialogWith(page, '确认解绑'), '确认').tap()
  await tap('发送验证码')
  const boxes = top.getByRole('textbox', { name: '验证码' })
  await boxes.waitFor()
  const code = sandbox.sms.codeFor(TEL)!
  for (const answer of ['取消', '确认']) {
    await boxes.fill(code)
    await button(dialogWith(page, '是否确认解绑Dorwane'), answer).tap()
  }
  await expect(button(top, '绑定Dorwane 去绑定')).toBeVisible()
})

test('change the phone, and log in with the new one @iphone', async ({
  page,
  top,
  tap,
  open,
  requestNewPhone,
  typeCode,
  typePassword,
  sandbox,
  expectProblem,
}) => {
  await requestNewPhone()
  failOnce(sandbox, 'bindNewPhone')
  await typeCode({ tel: NEW_TEL })
  await expectProblem(/系统繁忙/)
  await typeCode({ tel: NEW_TEL })
  await expect(button(top, `绑定手机号 ${NEW_TEL}`)).toBeVisible()

  await page.evaluate(() => localStorage.clear())
  await open('/pagesPassport/passwordLogin')
  await top.getByRole('textbox', { name: '手机号码' }).fill(NEW_TEL)
  await typePassword()
  await tap('登录')
  await expect(top).toHaveAttribute('data-page', 'pages/mine/mine')
  expectNoSecrets(sandbox)
})

test('a change is told to whoever went back too early or lost the answer', async ({
  page,
  top,
  tap,
  requestNewPhone,
  typeCode,
  typePassword,
  sandbox,
}) => {
  await requestNewPhone()
  const reply = gate()
  sandbox.faults.add({ path: 'bindNewPhone', until: reply.until })
  await typeCode({ tel: NEW_TEL })
  await expect(page.getByText('验证码校验中')).toBeVisible()
  await page.goBack()
  await expect(button(top, `绑定手机号 ${TEL}`)).toBeVisible()
  reply.release()
  await expect(page.getByText('手机号已更换')).toBeVisible()
  await expect(button(top, `绑定手机号 ${NEW_TEL}`)).toBeVisible()

  await tap('修改密码')
  await tap('发送验证码')
  await typeCode({ tel: NEW_TEL })
  await typePassword('another1')
  await loseResponses(page, '/changePwdByToken')
  await tap('确认')
  await expect(dialogWith(page, '密码可能已经修改')).toBeVisible()
  await closeUnsure(page)
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/passwordLogin')
})

test('an account with an open order stays; one without is deleted, with its drafts', async ({
  page,
  phone,
  top,
  tap,
  open,
  loginAs,
  secondUser,
  typeCode,
  sandbox,
  expectProblem,
}) => {
  const other = await secondUser('阿柚')
  await other.open('/pagesMy/destroy/index')
  await expect(button(other.top, /有进行中的服务订单/)).toBeVisible()
  await expect(button(other.top, '下一步')).toBeHidden()

  await loginAs('风见')
  const chat = chatOn(phone)
  await chat.open('C2CZAVADIZA20001')
  await chat.editor.fill('写了一半')
  const stored = () => page.evaluate(() => JSON.stringify(localStorage))
  expect(await stored()).toContain('写了一半')
  await open('/pagesMy/destroy/index')
  await tap('下一步')
  await top.getByRole('textbox', { name: '手机号码' }).fill(TEL)
  await tap('发送验证码')
  await typeCode({ tel: TEL })
  failOnce(sandbox, 'accountCancellation/cancellation')
  const confirm = button(dialogWith(page, '是否确认注销账号，注销后无法撤回'), '确认')
  await confirm.tap()
  await expectProblem(/系统繁忙/)
  // Whoever goes back while the account is being deleted learns of it all the same.
  const reply = gate()
  sandbox.faults.add({ path: 'accountCancellation/cancellation', until: reply.until })
  await confirm.tap()
  await expect(page.getByText('注销中...')).toBeVisible()
  await page.goBack()
  await expect(confirm).toBeHidden()
  await page.goBack()
  // The app learns that the login has ended before the last page is there.
  const expired = page.waitForResponse(/gamer\/reLogin/)
  await page.route('**/success-*.js', route => expired.then(() => route.continue()))
  reply.release()
  await expect(top.getByText('注销成功')).toBeVisible()
  for (const left of ['USER_TOKEN', '写了一半']) expect(await stored()).not.toContain(left)
  await tap('我知道了')
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
  expectNoSecrets(sandbox)
})
