import type { Locator } from '@playwright/test'
import { chatUserOf } from '../../bench/chatMeasures.mjs'
import { SECOND } from '../../sandbox/clock'
import { chatOn } from '../chat/fixtures'
import { expect, test } from '../login/fixtures'
import { button, tapTwice } from '../steps'

const TAB = '/pages/message/message'

async function swipeLeft(row: Locator) {
  await row.tap({ trial: true }) // waits until the page has stopped sliding
  const { y, height } = (await row.boundingBox())!
  const touches = await row.page().context().newCDPSession(row.page())
  const point = (x: number) => [{ x, y: y + height / 2 }]
  await touches.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: point(280) })
  for (const x of [250, 220, 190])
    await touches.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: point(x) })
  await touches.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('rows and counters move as somebody else acts @iphone', async ({
  page,
  top,
  open,
  loginAs,
  secondUser,
  sandbox,
}) => {
  await loginAs('风见')
  await open(TAB)
  const rows = top.locator('.conversation')
  const row = rows.filter({ hasText: '一只小鹿' })
  await expect(rows.filter({ hasText: '周末开黑小队' })).toBeVisible()

  const other = await secondUser('一只小鹿')
  const chat = chatOn(other)
  await test.step('a message', async () => {
    await chat.open('C2CZAVADIZA20007')
    await chat.say('来一把[微笑]')
    await expect(rows.first()).toHaveText(/一只小鹿\s*\d\d:\d\d\s*来一把\[微笑\]\s*1/)
  })

  await test.step('reading it', async () => {
    await tapTwice(row)
    await expect(top.locator('#messageScrollList')).toContainText('来一把')
    await page.goBack()
    await expect(row).toBeVisible()
    await expect(row.locator('.unread')).toBeHidden()
  })

  await test.step('reading what has come since', async () => {
    sandbox.world.clock.advance(SECOND) // messages tell their time in whole seconds, and this one must be later
    await chat.say('还在吗')
    await expect(row).toContainText('还在吗')
    await tapTwice(row)
    await expect(top.getByText('以下为新消息')).toBeVisible()
    await page.goBack()
  })

  await test.step('a new name', async () => {
    await other.open('/pagesMy/editProfile')
    await button(other.top, '昵称').tap()
    await other.top.getByPlaceholder('输入昵称').fill('一只小鹿呀')
    await button(other.top, '确定').tap()
    await expect(row).toContainText('一只小鹿呀')
  })

  await test.step('deleting it', async () => {
    await swipeLeft(row)
    await tapTwice(button(row, '删除'))
    await expect(page.getByText('删除成功')).toBeVisible()
    await expect(row).toBeHidden()
    await expect(page).toHaveURL(TAB)
  })

  await test.step('a follow makes a friend', async () => {
    await other.open('/pagesMy/myFans')
    await button(other.top.getByRole('article').filter({ hasText: '风见' }), '回关').tap()
    await expect(button(top, '新增关注 1')).toBeVisible()
    await top.getByRole('tab', { name: '好友' }).tap()
    await expect(button(top, '一只小鹿呀')).toBeVisible()
  })
})

test('the chat that was touched opens, although another has moved under the finger', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const { chat } = sandbox.world
  const [me = '', touched = '', other = ''] = ['阿柚', '柠檬精', '夜航船'].map(name => chatUserOf(sandbox, name))
  await loginAs('阿柚')
  await open(TAB)
  const row = top.locator('.conversation').filter({ hasText: '柠檬精' })
  await row.tap({ trial: true })
  const { x, y, height } = (await row.boundingBox())!
  const touches = await page.context().newCDPSession(page)
  await touches.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + 200, y: y + height / 2 }],
  })
  chat.post(chat.room(me, `C2C${other}`), other, { type: 'TIMTextElem', payload: { text: '在吗' } })
  await expect.poll(async () => (await row.boundingBox())!.y).toBeGreaterThan(y)
  await touches.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(page).toHaveURL(new RegExp(touched))
})

test('nothing of one login shows in the next', async ({ top, open, loginAs, sandbox, tap, loginBy, typePassword }) => {
  await loginAs('阿柚')
  await open(TAB)
  await expect(top.getByText('糯米团子@你')).toBeAttached()
  await expect(top.getByText('[交易中]').first()).toBeVisible()
  await expect(button(top, '我的访客 2')).toBeVisible()

  sandbox.sessions.closeAll('20001')
  await tap('立即登录')
  await loginBy('手机号码登录')
  await tap('密码登录')
  await typePassword()
  await top.getByRole('textbox', { name: '手机号码' }).fill('13800000017')
  await tap('登录')

  await top.getByRole('button', { name: /消息$/ }).tap()
  await expect(button(top, '我的访客')).toBeVisible()
  const agentRow = button(top, /^官方客服/)
  await expect(agentRow).toBeVisible()
  await expect(top.getByText(/周末开黑小队|交易中/)).toHaveCount(0)
  await agentRow.tap()
  await expect(top).toHaveAttribute('data-page', 'pagesIm/message/customerPages')
})

test('whoever is blocked leaves the list', async ({ page, top, open, loginAs, sandbox }) => {
  const { gamerId, nickName } = [...sandbox.world.gamers.values()].find(gamer => gamer.nickName === '夜航船')!
  await loginAs('阿柚')
  await open(TAB)
  const row = top.locator('.conversation').filter({ hasText: nickName })
  await expect(row).toBeVisible()
  await open(
    `/pagesPost/postDetail?postId=${sandbox.world.community.posts.find(post => post.gamerId === gamerId)!.postId}`,
  )
  await button(top, '更多').tap()
  await button(top, '拉黑').tap()
  await expect(page.getByText('已拉黑')).toBeVisible()
  await open(TAB)
  await expect(top.locator('.conversation').first()).toBeVisible()
  await expect(row).toHaveCount(0)
})
