import { SECOND } from '../../sandbox/clock'
import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

const gamerId = '20007'

test('a quest found in the hall brings a title, and everybody sees who wears it', async ({
  page,
  top,
  open,
  loginAs,
  secondUser,
  sandbox,
}) => {
  const { clock, quests, staff } = sandbox.world
  await loginAs('风见')

  quests.must('4001').claimEndsAt = clock.now() + 3 * SECOND
  await open('/pages/task/task')
  const first = top.getByRole('article').first()
  await expect(first).toContainText('连续登录三天')
  await expect(first, 'ended quests go to the end').not.toContainText('连续登录三天')

  await button(top, '筛选').tap()
  const sheet = dialogWith(top, '奖励')
  for (const name of ['日常', '称号', '确定']) await button(sheet, name).tap()
  await button(top, '给自己定一个小目标').tap()
  await button(top, '领取任务').tap()
  await expect(top.getByText('进行中')).toBeVisible()
  await top.getByRole('button', { name: '说说今天的收获' }).tap()
  await top.getByLabel('说明').fill('每天跑完一圈')
  await button(top, '提交审核').tap()
  await expect(button(top, '审核中')).toBeDisabled()
  staff.act('questItem', quests.all.at(-1)!.phases[0]!.items[0]!.itemId, 'approve', { gamerId })
  clock.advance(10 * SECOND)

  await open('/pagesMy/myTask')
  await expect(top.getByText('累积完成1个')).toBeVisible()
  await top.getByRole('tab', { name: '已完成' }).tap()
  await expect(button(top, '给自己定一个小目标')).toBeVisible()

  await open(`/pagesGamer/gamer?gamerId=${gamerId}`)
  await expect(top.getByText('3个成就')).toBeVisible()
  const worn = (name: string) => top.getByRole(name === 'profile' ? 'img' : 'button', { name: '佩戴中的称号' })
  await expect(worn('profile')).toBeHidden()
  await top.getByText('3个成就').tap()
  await top.getByRole('tab', { name: '任务' }).tap()
  await tapTwice(top.getByRole('button', { name: /任务达人.*Lv\.1/ }))
  await tapTwice(button(top, '立即佩戴'))
  await expect(button(top, '卸下')).toBeVisible()

  const other = await secondUser('夜航船')
  await other.open(`/pagesGamer/gamer?gamerId=${gamerId}`)
  await expect(other.top.getByRole('img', { name: '佩戴中的称号' })).toBeVisible()
  await other.open(`/pagesMy/title/index?gamerId=${gamerId}`)
  await other.top.getByRole('button', { name: '佩戴中的称号' }).tap()
  await expect(other.top.getByRole('heading', { name: '任务达人Lv.1' })).toBeVisible()
  await expect(button(other.top, '卸下')).toBeHidden()

  await button(top, '返回').tap()
  await expect(worn('wall'), 'one page was opened by the two taps').toBeVisible()
  await button(top, '返回').tap()
  await expect(worn('profile')).toBeVisible()
  await expect(page).toHaveURL(`/pagesGamer/gamer?gamerId=${gamerId}`)
})
