import { expect, test } from '../login/fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('a player binds the account, sees the level, picks a role and claims a gift bag once @iphone', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
  typeCode,
}) => {
  const { gamerId } = sandbox.world.gamerByTel('13800000002')!
  await loginAs('夜航船')
  await open('/pages/mine/mine')
  await top.getByText('激活可享受Morvane游戏诸多权益').tap()
  await expect(top.getByLabel('手机号码')).toHaveValue('13800000002')
  await tapTwice(button(top, '发送验证码'))
  await typeCode({ tel: '13800000002' })
  await tap('走，看看去！')

  await expect(top.getByText('还差200成长值升级至M2')).toBeVisible()
  await top.getByRole('tab', { name: 'V1' }).tap()
  await expect(top.getByText('升级后即可解锁该等级特权')).toBeVisible()
  await top.getByRole('tab', { name: 'M1' }).tap()
  await tap('升级礼包')
  await tap('去看看')
  await tap('星穹旅团')
  await expect(page).toHaveURL('/pagesMvMember/memberGift?gameId=1001')

  const card = top.locator('section').filter({ hasText: 'M1等级礼包' })
  await button(card, '立即领取').tap()
  await expect(page.getByText('请先绑定角色')).toBeVisible()
  await tap('请绑定角色')
  await tap('确定')
  await expect(button(top, '切换角色')).toHaveText('夜航船')
  await tapTwice(button(card, '立即领取'))
  await expect(dialogWith(top, '领取成功')).toContainText('金币')
  await tap('开心收下')
  await expect(button(card, '已领取')).toBeDisabled()
  expect(sandbox.world.members.claims.filter(claim => claim.gamerId === gamerId)).toHaveLength(1)

  await tap('领取记录')
  await expect(top.getByRole('heading', { name: 'M1升级礼包' })).toBeVisible()
  await tap('返回')
  await tap('返回')
  await expect(top).toHaveAttribute('data-page', 'pagesMvMember/memberIndex')
  await tap('返回')
  await expect(top).toHaveAttribute('data-page', 'pages/mine/mine')
})
