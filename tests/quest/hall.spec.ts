/*
 * Checks the quest hall and the title wall by mixing taps in the page with direct changes to the
 * sandbox world. In the first test the quest is claimed in the browser, while the answer and its
 * approval are made on the world object. In the second a title is awarded up front, one gamer puts
 * it on, and a second signed-in user must then see it.
 */
import { SECOND } from '../../sandbox/clock'
import { QUEST_TITLE } from '../../sandbox/world/titles.area'
import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

const gamerId = '20007'

test('a quest is found in the hall by its reward, and counts once it is done', async ({
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const { clock, quests } = sandbox.world
  await loginAs('风见')
  await open('/pages/task/task')
  await button(top, '筛选').tap()
  const sheet = dialogWith(top, '奖励')
  for (const name of ['日常', '称号', '确定']) await button(sheet, name).tap()
  await button(top, '给自己定一个小目标').tap()
  await button(top, '领取任务').tap()
  await expect(top.getByText('进行中')).toBeVisible()

  // The last entry of quests.all is taken as the quest just claimed, so the claim has to show on
  // the page before this is read.
  const { itemId } = quests.all.at(-1)!.phases[0]!.items[0]!
  quests.submit(gamerId, itemId, { text: '每天跑完一圈', files: [], chosen: [] })
  quests.approve(gamerId, itemId)
  clock.advance(10 * SECOND)
  await open('/pagesMy/myTask')
  await expect(top.getByText('累积完成1个')).toBeVisible()
  await top.getByRole('tab', { name: '已完成' }).tap()
  await expect(button(top, '给自己定一个小目标')).toBeVisible()
})

test('everybody sees which title a gamer wears', async ({ page, top, open, loginAs, secondUser, sandbox }) => {
  sandbox.world.titles.award(gamerId, QUEST_TITLE)
  await loginAs('风见')
  await open(`/pagesGamer/gamer?gamerId=${gamerId}`)
  await expect(top.getByText('3个成就')).toBeVisible()
  const name = '佩戴中的称号'
  // Locators are looked up anew at each use, so this pair serves both before and after the title
  // is worn.
  const [wornOnProfile, wornOnWall] = [top.getByRole('img', { name }), button(top, name)]
  await expect(wornOnProfile).toBeHidden()
  await top.getByText('3个成就').tap()
  await top.getByRole('tab', { name: '任务' }).tap()
  await tapTwice(top.getByRole('button', { name: /任务达人.*Lv\.1/ }))
  await tapTwice(button(top, '立即佩戴'))
  await expect(button(top, '卸下')).toBeVisible()

  const other = await secondUser('夜航船')
  await other.open(`/pagesGamer/gamer?gamerId=${gamerId}`)
  await expect(other.top.getByRole('img', { name })).toBeVisible()
  await other.open(`/pagesMy/title/index?gamerId=${gamerId}`)
  await button(other.top, name).tap()
  await expect(other.top.getByRole('heading', { name: '任务达人Lv.1' })).toBeVisible()
  await expect(button(other.top, '卸下')).toBeHidden()

  // One step back must reach the wall. Had the double tap opened the title's page twice, a second
  // copy would still cover it here.
  await button(top, '返回').tap()
  await expect(wornOnWall, 'one page was opened by the two taps').toBeVisible()
  await button(top, '返回').tap()
  await expect(wornOnProfile).toBeVisible()
  await expect(page).toHaveURL(`/pagesGamer/gamer?gamerId=${gamerId}`)
})
