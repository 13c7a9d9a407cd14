import { chatOn } from '../chat/fixtures'
import { expect, test } from '../fixtures'
import { button, closePaidOnce, closeUnsure, dialogWith, loseResponses, tapTwice } from '../steps'

const [USER, AGENT] = ['20007', '20017']

test('a user picks a butler, talks, rates and tips, while the agent watches the list', async ({
  phone,
  secondUser,
  sandbox,
}) => {
  const { gamers, ledger } = sandbox.world
  const name = gamers.get(USER)!.nickName
  const agentPhone = await secondUser(gamers.get(AGENT)!.nickName)
  const agent = chatOn(agentPhone)
  await agentPhone.open('/pagesIm/message/customerPages')
  await expect(button(agent.top, /阿柚/).last()).toContainText('会话已结束')

  await phone.loginAs(name)
  await phone.open('/pagesIm/message/checkCustomer?gameId=1001')
  const { page, top, say, row } = chatOn(phone)
  const butlers = top.getByRole('article')
  await expect(butlers).toHaveText([/星星/, /小满/, /阿树/, /团团/])
  await button(butlers.first(), '立即咨询').tap()
  await expect(page.getByText('当前管家接待人数已满')).toBeVisible()
  await button(butlers.nth(1), '立即咨询').tap()
  await button(dialogWith(top, '3次'), '开启').tap()
  await expect(row('有什么可以帮你')).toBeVisible()
  await say('礼包在哪里领')

  const session = button(agent.top, new RegExp(name))
  await expect(session).toContainText('礼包在哪里领')
  await expect(session.getByLabel('1条未读')).toBeVisible()
  await session.tap()
  await button(agent.top, '邀请评价').tap()
  await button(agent.top, '仍然邀请').tap()

  await button(row('满意吗'), '满意').tap()
  await top.getByLabel('评价内容').fill('回答得很快')
  await button(top, '提交评价').tap()
  await expect(row('感谢你的认可')).toBeVisible()

  const [coins, income] = [ledger.coins(USER), ledger.income(AGENT)]
  await button(top, '打赏管家').tap()
  await top.getByLabel('其他金额').fill('1.5')
  await expect(dialogWith(top, '其他金额')).toContainText(String(coins / 100))
  await button(top, '打赏').tap()
  await tapTwice(button(dialogWith(top, '确认打赏权益客服1.5V币?'), '确认'))
  await expect(row('你打赏了管家小满 1.5 V币')).toBeVisible()
  await expect(agent.row('打赏了管家小满')).toBeVisible()
  expect([ledger.coins(USER), ledger.income(AGENT)]).toEqual([coins - 150, income + 150])

  async function payFive() {
    await button(top, '打赏').tap()
    await button(dialogWith(top, '5V币?'), '确认').tap()
  }
  const restore = await loseResponses(page, '/userside/reward')
  await button(top, '打赏管家').tap()
  await button(top, '5V币').tap()
  await payFive()
  await closeUnsure(page)
  await restore()
  await button(top, '打赏管家').tap() // the amount is still chosen
  await payFive()
  await closePaidOnce(page)
  expect(ledger.coins(USER)).toBe(coins - 650)

  await button(agent.top, '返回').tap()
  await expect(session).toContainText('小满 5 V币')
  await button(agent.top, '评价管理').tap()
  await expect(agent.top.getByRole('article').first()).toContainText('回答得很快')
})

test('a negative rating from the service records survives a failure and a lost response, and staff answer it', async ({
  phone,
  sandbox,
}) => {
  await phone.loginAs('阿柚')
  await phone.open('/pagesIm/message/checkCustomer?gameId=1001') // leads to the open consultation
  const { top, row } = chatOn(phone)
  await button(top, '服务记录').tap()
  const rate = button(top.getByRole('article').filter({ hasText: 'kf1001' }), '评价')
  await rate.tap()
  await button(top, '不满').tap()
  await button(top, '答非所问').tap()
  await top.getByLabel('评价内容').fill('没说清楚')
  sandbox.faults.add({ path: 'userside/rating', body: { code: 'busy', message: '请稍后再试' }, times: 1 })
  await button(top, '提交评价').tap()
  await expect(phone.page.getByText('请稍后再试')).toBeVisible()
  const restore = await loseResponses(phone.page, '/userside/rating')
  await button(top, '提交评价').tap()
  await expect(phone.page.getByText('网络异常')).toBeVisible()
  await restore()
  await button(top, '提交评价').tap()
  await expect(rate).toBeDisabled()

  await button(top, '返回').tap()
  sandbox.world.staff.act('rating', 'kf1001', 'handle', { result: '已安排专人回访' })
  await button(row('你的反馈已处理'), '点击查看处理结果').tap()
  await expect(top).toContainText(/答非所问.*没说清楚.*已安排专人回访/)
})

test('a consultation that the service ends takes no more messages', async ({ phone, sandbox }) => {
  const { gamers, kf } = sandbox.world
  await phone.loginAs(gamers.get(USER)!.nickName)
  const session = kf.start(USER, kf.butlers[0]!, '1001')
  const { top, editor, row, open } = chatOn(phone)
  await open(`C2CZAVADIZA${session.butler.proxyId}`)
  await expect(editor).toBeVisible()
  await expect(button(top, '结束服务')).toBeVisible()
  kf.stop(session)
  await expect(row('本次服务已结束')).toBeVisible()
  await expect(editor).toBeHidden()
  await expect(button(top, '结束服务')).toBeHidden()
})
