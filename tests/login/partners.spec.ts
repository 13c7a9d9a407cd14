import { expect, FIRST, test } from './fixtures'

test('the member programme hands over a member; its ticket is not kept', async ({ open, page, top, sandbox }) => {
  const ticket = sandbox.logins.vouch('member', 'member-ayou')
  await open(`/pagesPassport/mvUnionLogin?userId=member-ayou&ticket=${ticket}&redirectUrl=%2FpagesMy%2Fcoupon%3Fname%3DC%252B%252B`)
  await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')
  expect(page.url()).toContain('?name=C%2B%2B')
  expect(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))).not.toContain(ticket)
})

test('a new club account binds a phone, also for the impatient', async ({ open, top, tap, sandbox }) => {
  await open(`/pagesPassport/transferPage?authCode=${sandbox.logins.vouch('club', 'club-new')}`)
  await tap('没有自动跳转？点这里')
  await expect(top.getByRole('heading', { name: '绑定手机号' })).toBeVisible()
})

test('binding the member programme, with a phone that it knows and one that it does not', async ({ open, page, top, tap, typeCode, loginAs, sandbox }) => {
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
  expect(page.url()).toContain('memberLv=V2')
})
