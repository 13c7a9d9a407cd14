import type { Page } from '@playwright/test'
import { expect, test } from '../login/fixtures'
import { addPicture, button, dialogWith, tapTwice } from '../steps'

const FIRST_IDENTITY = { name: '张三', number: '990101199801010011' }

test('youth mode holds against every way out until it is switched off; another account is free @iphone', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
  loginByCode,
}) => {
  test.slow()
  const password = top.getByRole('textbox', { name: '密码' })
  /** It is the only page, so nothing is below it either. */
  async function isOnlyPage(route: string, on: Page = page) {
    await expect(on.locator('.frame')).toHaveCount(1)
    await expect(on.locator('.frame')).toHaveAttribute('data-page', route)
  }
  const isLocked = (on?: Page) => isOnlyPage('pagesMy/setting/teenageMode', on)
  await loginAs('阿柚')
  await open('/pages/mine/mine')
  const otherTab = await page.context().newPage()
  await otherTab.goto('/pages/post/post')
  await isOnlyPage('pages/post/post', otherTab)
  await page.bringToFront() // the browser hardly draws a tab in the background, and can lose its taps

  await test.step('setting the password', async () => {
    await tap('青少年模式')
    await tap('开启青少年模式')
    await password.fill('1234')
    await expect(top.getByRole('heading', { name: '确认密码' })).toBeVisible()
    await password.fill('4321')
    await expect(page.getByText('两次密码输入不一致')).toBeVisible()
    for (const title of ['设置密码', '确认密码']) {
      await expect(top.getByRole('heading', { name: title })).toBeVisible()
      await password.fill('1234')
    }
    await expect(top.getByRole('heading', { name: '青少年模式已开启' })).toBeVisible()
  })

  await test.step('ways out', async () => {
    await isLocked()
    await isLocked(otherTab)
    await otherTab.close()
    await tap('返回')
    await expect(page.getByText('请先关闭青少年模式')).toBeVisible()
    const ways: (() => Promise<unknown>)[] = [
      () => page.evaluate(() => history.back()),
      () => page.evaluate(() => history.forward()),
      () => page.reload(),
      () => page.goto('/'),
      () => page.goto('/?redirect=%2Fpages%2Fmessage%2Fmessage'),
    ]
    for (const leave of ways) {
      await leave()
      await isLocked()
    }
  })

  await test.step('a guest can only log in', async () => {
    sandbox.sessions.closeAll('20001')
    await page.reload()
    await isOnlyPage('pagesPassport/index')
    await open('/pages/post/post')
    await isOnlyPage('pagesPassport/index')
    await tap('首页')
    await isOnlyPage('pagesPassport/index')
  })

  await test.step('another account is free, and its logout locks again', async () => {
    await loginByCode('13800000002')
    await expect(top.getByRole('heading', { name: '青少年模式未开启' })).toBeVisible()
    await open('/pages/mine/mine')
    await tap('系统设置')
    const question = dialogWith(page, '确定退出当前账号吗？')
    await tap('退出登录')
    await question.waitFor()
    await page.touchscreen.tap(20, 700)
    await expect(question).toBeHidden()
    await tap('退出登录')
    await button(question, '确认').tap()
    await isOnlyPage('pagesPassport/index')
  })

  await test.step('switching it off', async () => {
    await loginByCode('13800000001')
    await isLocked()
    await tap('关闭青少年模式')
    await password.fill('0000')
    await expect(page.getByText('密码错误')).toBeVisible()
    await password.fill('1234')
    await expect(top.getByRole('heading', { name: '青少年模式未开启' })).toBeVisible()
    await tap('返回')
    await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  })
})

test('a real name, an appeal and feedback survive failing calls, and no report tells a secret', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
  expectProblem,
}) => {
  test.slow()
  const { gamerId, nickName } = sandbox.world.register('13900000002')
  const { name, number } = FIRST_IDENTITY
  /** The next call to this path fails in a way that the app reports. */
  const failOnce = (path: string) =>
    sandbox.faults.add({ path, change: () => ({ code: 'error', message: '服务器开小差了' }), times: 1 })
  const isReported = () => expectProblem(/服务器开小差了/)
  await loginAs(nickName)

  await test.step('real name', async () => {
    failOnce('/gamerCenter/getRealNameAuth')
    await open('/pagesMy/setting/realNameAuth')
    await isReported()
    await tap('点击重试')
    await top.getByLabel('姓名').fill(name)
    await top.getByLabel('身份证号').fill('990101199802300011')
    await tap('提交')
    await button(dialogWith(page, '今日剩余验证次数：4'), '我知道了').tap()
    await top.getByLabel('身份证号').fill(number)
    failOnce('/gamerCenter/realNameAuth')
    await tap('提交')
    await isReported()
    // The server had accepted it, and only the response was bad.
    await expect(top.getByText('9901**********0011')).toBeVisible()
    expect(sandbox.world.accounts.get(gamerId)).toMatchObject({ isRealNameAuthed: true })
  })

  await test.step('appeal', async () => {
    await page.evaluate(id => localStorage.setItem('teen_mode', JSON.stringify([id])), gamerId)
    await open('/pages/mine/mine')
    await tap('关闭青少年模式')
    failOnce('/youthProtect/closeYouthProtect')
    await top.getByRole('textbox', { name: '密码' }).fill('8642')
    await isReported()
    await tap('忘记密码？申诉重置')
    await tap('提交')
    await expect(page.getByText('请输入身份证号码', { exact: true })).toBeVisible()
    await top.getByLabel('姓名').fill(name)
    await top.getByLabel('身份证号码').fill(number)
    failOnce('/youthProtect/resetYouthProtect')
    await tap('提交')
    await isReported()
    await tap('提交')
    await expect(top.getByRole('heading', { name: '青少年模式未开启' })).toBeVisible()
  })

  await test.step('feedback', async () => {
    await open('/pagesMy/helpView')
    await tap('忘记青少年模式密码怎么办？')
    await expect(top).toHaveAttribute('data-page', 'pagesMy/helpMsg')
    await tap('意见反馈')
    await addPicture(top)
    await top.getByLabel('问题描述').fill('   九个字的描述不够   ')
    await tap('提交')
    await expect(page.getByText('问题描述至少10个字')).toBeVisible()
    await top.getByLabel('问题描述').fill(' 十个字的描述就已经够了 ')
    await tapTwice(button(top, '提交'))
    await expect(top).toHaveAttribute('data-page', 'pagesMy/helpMsg')
    expect(sandbox.world.feedback).toMatchObject([{ gamerId, info: '十个字的描述就已经够了', fileImgs: [{}] }])
  })

  const reports = JSON.stringify([sandbox.reports.errors, sandbox.reports.pageViews])
  expect(reports).toContain('/youthProtect/resetYouthProtect')
  for (const secret of [name, number, '8642']) expect(reports).not.toContain(secret)
})
