import type { Locator } from '@playwright/test'
import { expect, test } from '../fixtures'
import { button, gate } from '../steps'

const column = (top: Locator, name: string) => top.getByRole('tab', { name, exact: true }).tap()

test("a gamer goes through a game's columns", async ({ page, top, open, loginAs, sandbox }) => {
  await loginAs('夜航船')
  await open('/pages/index/index?gameId=1001')

  await test.step('guides: a retry brings the types, and only the last chosen type counts', async () => {
    const guides = top.locator('.strategy-row')
    sandbox.faults.add({ path: '/post/getStrategyTypesByGameId', status: 500, times: 1 })
    await column(top, '攻略')
    await button(top, '点击重试').tap()
    await expect(guides.first()).toContainText('开荒指南')

    const { until, release } = gate()
    sandbox.faults.add({ path: '/post/pageQueryPosts', until })
    await button(top, '进阶技巧').tap()
    await expect(guides).toHaveCount(0)
    await button(top, '成就收集').tap()
    release()
    await expect(guides).toHaveText([/容易错过的成就/])
  })

  await test.step('questions: the add button opens their editor with the game', async () => {
    await column(top, '问答')
    await expect(top.locator('.post-item').first()).toContainText('邀请回答')
    await button(top, '发布').tap()
    await expect(page).toHaveURL(/\/pagesPost\/qaPage\?gameId=1001$/)
    await page.goBack()
  })

  await test.step('quests: the countdown goes on after a look at one', async () => {
    await column(top, '任务')
    const timer = top.getByRole('timer').first()
    await timer.tap()
    await expect(page).toHaveURL(/\/pagesTask\/detail\?taskId=\d+$/)
    await page.goBack()
    await expect(timer).not.toHaveText(await timer.innerText())
    await expect(timer).toHaveText(/^55:5\d:\d\d$/)
  })

  await test.step('on duty: anybody but oneself can be called', async () => {
    const chatWith = (name: string) => button(top.locator('.duty-gamer', { hasText: name }), '私聊')
    await column(top, '值班vez')
    await expect(chatWith('夜航船')).toBeDisabled()
    await chatWith('三分甜').tap()
    await expect(page).toHaveURL(/conversationID=C2C\w*20003/)
  })
})
