import type { Locator } from '@playwright/test'
import type { MessageContent } from '../../src/api/chat'
import { expect, test } from '../fixtures'
import { chatOn } from './fixtures'

/** Scrolls up until the virtual list has rendered it. */
async function reach(list: Locator, target: Locator) {
  await expect(async () => {
    if (!(await target.count())) await list.evaluate(element => element.scrollBy(0, -400))
    await target.scrollIntoViewIfNeeded({ timeout: 200 })
  }).toPass({ intervals: [0] })
  return target
}

test('media open and play', async ({ phone, sandbox, page, top }) => {
  test.slow() // scrolls through every sample, and decodes sound and video
  await phone.loginAs('阿柚')
  const { open, list } = chatOn(phone)
  await open(`C2C${sandbox.world.chatSamples.partner}`)

  await (await reach(list, list.getByRole('button', { name: /的聊天记录/ }))).tap()
  await expect(top.getByRole('dialog')).toContainText('星河电竞馆')
  await page.goBack()
  await expect(top.getByRole('dialog')).toHaveCount(0)

  const [first, second] = [
    list.getByRole('button', { name: '语音 6秒' }),
    list.getByRole('button', { name: '语音 2秒' }),
  ]
  await (await reach(list, first)).tap()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('TUI_CHAT_STORAGE'))).toContain('true')
  await second.tap()
  await expect(first).toHaveAttribute('aria-pressed', 'false')

  const downloaded = page.waitForEvent('download')
  await (await reach(list, list.getByRole('button', { name: /周常副本攻略/ }))).tap()
  expect((await downloaded).suggestedFilename()).toBe('周常副本攻略.txt')

  await (await reach(list, list.getByRole('button', { name: '播放视频' }))).tap()
  await expect
    .poll(() => top.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0)
})

test('an invitation leads into its group', async ({ phone, sandbox, page }) => {
  await phone.loginAs('阿柚')
  const { open, list, row } = chatOn(phone)
  await open(`C2C${sandbox.world.chatSamples.partner}`)
  await (await reach(list, row('高手进阶群').getByRole('button', { name: '加入' }))).tap()
  await expect(page.getByText('功能开发中,敬请期待')).toBeVisible()
  await row('萌新互助群').getByRole('button', { name: '加入' }).dblclick()
  await expect(row('阿柚 加入群聊')).toHaveCount(1)
})

test('forged payloads break nothing and open no page', async ({ phone, sandbox, page, top }) => {
  const { chat } = sandbox.world
  const [me, forger] = ['ZAVADIZA20001', 'ZAVADIZA20003']
  const forge = (type: string, payload: object) =>
    chat.post(chat.room(me, `C2C${forger}`), forger, { type, payload } as MessageContent)
  const junk = { toString: null, valueOf: null }
  const rows = [
    null,
    { type: 'TIMTextElem', payload: { text: '第二行' }, nick: junk, time: junk },
    ...Array<number>(5000).fill(0),
  ]
  forge('TIMFileElem', { url: 'a.txt', name: junk })
  forge('TIMFileElem', { url: 'https://example.com/login', name: '发票.pdf', size: junk })
  forge('TIMRelayElem', { title: junk, abstractList: [junk], messageList: rows })
  await page.route('https://example.com/**', route => route.abort())
  await phone.loginAs('阿柚')
  const { open, list } = chatOn(phone)
  await open(`C2C${forger}`)

  await list.getByText('发票.pdf').tap()
  await expect(page.getByText('文件下载失败')).toBeVisible()
  expect(page.context().pages()).toHaveLength(1)
  await list.getByRole('button', { name: '聊天记录' }).tap()
  await expect(top.getByRole('dialog')).toContainText(/第二行.*仅显示前300条/)
})
