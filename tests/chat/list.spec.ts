import { driftDuring, drifts, fillChat, framesUntilSent, readThrough, scrollUp } from '../../bench/chatMeasures.mjs'
import { expect, test } from '../fixtures'
import { chatOn } from './fixtures'

test.slow()
test.beforeEach(({ loginAs }) => loginAs('阿柚'))

test('the message being read stays where it is, whatever happens around it', async ({ phone, sandbox }) => {
  const { list, top, page, row, choose } = chatOn(phone)
  const chat = fillChat(sandbox, '阿柚', '陈皮', 120)
  const moved = await drifts(page, sandbox, chat)
  expect(Object.entries(moved).filter(([, distance]) => distance > 1)).toEqual([])

  await top.getByRole('button', { name: '1条新消息' }).tap()
  await expect(list.getByText('还在吗')).toBeInViewport()
  await expect(top.getByRole('button', { name: /新消息|回到最新位置/ })).toBeHidden()

  await scrollUp(page, 100)
  await choose('#117 ', '多选')
  const whileSelecting = await driftDuring(page, async () => {
    sandbox.world.chat.post(chat.room, chat.room.messages.at(-1)!.from, {
      type: 'TIMTextElem',
      payload: { text: '人呢' },
    })
    await row('人呢').waitFor({ state: 'attached' })
  })
  expect(whileSelecting).toBeLessThanOrEqual(1)
})

test('a long chat opens at its end, stays small, and finds a quoted message far above', async ({ phone, sandbox }) => {
  const { list, row, page, choose, say } = chatOn(phone)
  await phone.open(fillChat(sandbox, '阿柚', '陈皮', 120).address)
  await expect(row('#119 ')).toBeInViewport({ ratio: 0.9 })
  await scrollUp(page, 0)
  expect(await framesUntilSent(page, '马上来')).toBe(1)

  expect(await readThrough(page)).toBeLessThan(1500)
  await scrollUp(page, 0)
  await choose('#1 今晚', '引用')
  await say('说的是这句')
  await expect(row('说的是这句')).toBeInViewport()
  await expect(row('说的是这句')).toContainText('未读')

  await page.reload()
  await row('说的是这句').getByRole('button', { name: /#1 / }).tap()
  await expect(list.locator('.blinking')).toContainText('#1 今晚')
  await expect(list.locator('.blinking')).toBeInViewport()
})
