import type { Locator } from '@playwright/test'
import { expect, test } from '../fixtures'
import { atRest, button, tapTwice } from '../steps'

const TAB = '/pages/message/message'
const dots = (within: Locator) => within.getByRole('img', { name: '未读' })

test('a comment is answered from its list, and a new fan is followed back', async ({
  page,
  top,
  open,
  loginAs,
  secondUser,
  sandbox,
}) => {
  const { community, comments, interactions } = sandbox.world
  const post = community.posts.find(({ gamerId, dataType }) => gamerId === '20001' && dataType === 'post')!
  await loginAs('阿柚')
  await open(TAB)
  const other = await secondUser('风见')
  await other.open(TAB)

  await test.step('a comment, a failed reply and its retry', async () => {
    interactions.commented(post, comments.add(post, { gamerId: '20007', content: '带我一个' }))
    await button(top, '评论回复 1').tap()
    await button(top.getByRole('article').filter({ hasText: '带我一个' }), '回复').tap()
    await expect(button(top, '发送')).toBeHidden()
    await top.getByPlaceholder('⤷风见').fill('今晚八点')
    await page.route('**/postComment/comment', route => route.abort(), { times: 1 })
    await button(top, '发送').tap()
    await expect(page.getByText(/网络异常|无响应/)).toBeVisible()
    await tapTwice(button(top, '发送'))
    await expect(page.getByText('发布成功')).toBeVisible()
  })

  await test.step('the other side reads the reply', async () => {
    await button(other.top, '评论回复 1').tap()
    await expect(other.top.getByRole('article')).toHaveText([/阿柚\s*回复了你的评论.*今晚八点\s*带我一个/])
    await other.page.goBack()
    await expect(button(other.top, '评论回复')).toHaveText('评论回复')
  })

  await test.step('following back', async () => {
    interactions.unfollow('20007', '20001')
    interactions.follow('20001', '20007')
    await (await atRest(button(other.top, '新增关注 1'))).tap()
    const fan = other.top.getByRole('article').first()
    await expect(fan).toContainText(/阿柚\s*开始关注了你\s*刚刚/)
    await tapTwice(button(fan, '回关'))
    await expect(button(fan, '已互关')).toBeVisible()
    await expect(top.getByPlaceholder('⤷风见')).toBeHidden()
    await button(top, '返回').tap()
    await expect(button(top, '新增关注 1')).toBeVisible()
  })

  await test.step('a visit', async () => {
    const visitor = await secondUser('陈皮')
    await visitor.open('/pagesGamer/gamer?gamerId=20001')
    await button(top, '我的访客 3').tap()
    await expect(top.getByRole('article').first()).toHaveText(/陈皮\s*TA看了你的主页/)
  })
})

test('system notifications lose their dots and lead to their targets', async ({
  page,
  top,
  open,
  loginAs,
  secondUser,
}) => {
  await loginAs('阿柚')
  await open('/pagesMsg/serviceMsg')
  const applicant = await secondUser('北巷')
  await applicant.open(TAB)

  const tab = top.getByRole('tab', { name: 'vazUZE' })
  await expect(dots(tab)).toBeVisible()
  await tab.tap()
  await expect(top.locator('.message-card')).toHaveCount(1)
  await top.getByText('vazUZE招募').tap()
  await expect(page).toHaveURL('/pagesContract/index')
  await page.goBack()
  await expect(tab).toBeVisible()
  await expect(dots(tab)).toBeHidden()

  await top.getByRole('tab', { name: '全部' }).tap()
  await (await atRest(top.getByText('北巷 申请加入'))).tap()
  await tapTwice(button(top, '同意'))
  await expect(page.getByText('已通过加群申请')).toBeVisible()

  await applicant.top.locator('.conversation').filter({ hasText: '系统通知' }).tap()
  await applicant.top.locator('.message-card').filter({ hasText: '你已加入' }).tap()
  await expect(applicant.top.locator('#messageScrollList')).toContainText('北巷 加入群聊')
})

test('a link replaces its notice, which is read on return', async ({ page, top, open, loginAs }) => {
  await loginAs('风见')
  await open('/pagesMsg/officialMsg')
  await expect(dots(top)).toHaveCount(4)
  await top.getByText('周年庆本周五开始').tap()

  await page.context().route('https://example.com/**', route => route.fulfill({ body: '' }))
  const outside = page.context().waitForEvent('page')
  await top.getByRole('link', { name: '周年庆官网' }).tap()
  await expect(await outside).toHaveURL('https://example.com/anniversary')

  await top.getByRole('link', { name: '我的卡券包' }).tap()
  await expect(page).toHaveURL('/pagesMy/coupon')
  await page.goBack()
  await expect(dots(top)).toHaveCount(3)
})
