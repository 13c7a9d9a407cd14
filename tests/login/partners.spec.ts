import { expect, FIRST, test } from './fixtures'

test('the member programme hands over a member; its ticket is not kept', async ({ open, page, top, sandbox }) => {
  const ticket = sandbox.logins.issueCode('member', 'member-ayou')
  await open(
    `/pagesPassport/mvUnionLogin?userId=member-ayou&ticket=${ticket}&redirectUrl=%2FpagesMy%2Fcoupon%3Fname%3DC%252B%252B`,
  )
  await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')
  await expect.poll(() => page.url()).toContain('?name=C%2B%2B')
  expect(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))).not.toContain(ticket)
})

test('a reload after the hand-over continues; a used ticket offers a link home', async ({
  open,
  page,
  top,
  tap,
  sandbox,
}) => {
  const ticket = sandbox.logins.issueCode('member', 'member-ayou')
  const address = `/pagesPassport/mvUnionLogin?userId=member-ayou&ticket=${ticket}&redirectUrl=%2FpagesMy%2Fcoupon`
  await open(address)
  await page.waitForFunction(() => localStorage.getItem('USER_TOKEN'))
  await page.reload()
  await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')
  await open(address)
  await tap('返回首页')
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
})

test('a new club account binds a phone, also when skipping the wait', async ({ open, page, top, tap, sandbox }) => {
  await open(`/pagesPassport/transferPage?authCode=${sandbox.logins.issueCode('club', 'club-new')}`)
  await page.getByRole('button', { name: '继续' }).tap()
  await tap('没有自动跳转？点这里')
  await expect(top.getByRole('heading', { name: '绑定手机号' })).toBeVisible()
})

for (const [what, link, provider, identity] of [
  ['links a club account to', 'transferPage?useLogin=0&authCode=', 'club', 'club-new'],
  ['puts a club account in the place of', 'transferPage?useLogin=1&authCode=', 'club', 'club-new'],
  ['puts a member in the place of', 'mvUnionLogin?userId=member-new&ticket=', 'member', 'member-new'],
] as const) {
  test(`no link ${what} the logged-in user without their consent`, async ({ open, page, top, loginAs, sandbox }) => {
    await loginAs()
    const gamer = sandbox.world.gamerByTel(FIRST)!
    const linkedAccounts = { ...sandbox.world.accounts.get(gamer.gamerId)!.linkedAccounts }
    await open(`/pagesPassport/${link}${sandbox.logins.issueCode(provider, identity)}`)
    await page.getByRole('button', { name: '取消' }).tap()
    await expect(top).toHaveAttribute('data-page', 'pages/post/post')
    expect(sandbox.world.accounts.get(gamer.gamerId)!.linkedAccounts).toEqual(linkedAccounts)
    expect(await page.evaluate(() => localStorage.getItem('USER_INFO'))).toContain(gamer.gamerId)
  })
}

test('binding the member programme, with a phone that it knows and one that it does not', async ({
  open,
  page,
  top,
  tap,
  typeCode,
  loginAs,
  sandbox,
}) => {
  await loginAs()
  const bind = `/pagesPassport/changePasswordSend?type=bindMv&tel=${FIRST}`
  const account = sandbox.world.accounts.get(sandbox.world.gamerByTel(FIRST)!.gamerId)!
  account.isNoMember = true
  await open(bind)
  await tap('发送验证码')
  await typeCode()
  await expect(page.getByText('未找到该手机号的Morvane账号')).toBeVisible()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')

  account.isNoMember = false
  await open(bind)
  await tap('发送验证码')
  await typeCode()
  await tap('走，看看去！')
  await expect(top).toHaveAttribute('data-page', 'pagesMvMember/memberIndex')
  await expect.poll(() => page.url()).toContain('memberLv=V2')
})
