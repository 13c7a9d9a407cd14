/*
 * Follows quests on their detail page from the claim to the reward or to an early end. The browser
 * plays the gamer, while staff decisions, some of the answers and the passing of time are applied
 * to the sandbox world between page visits. Balances are read from the ledger before and after a
 * step, so the tests compare differences and do not depend on the seeded amount.
 */
import { SECOND } from '../../sandbox/clock'
import { expect, test } from '../fixtures'
import { button, dialogWith, gate, pickFiles, pullDown, tapTwice } from '../steps'

const gamerId = '20007'
const document = (name: string) => ({ name, mimeType: 'text/plain', buffer: Buffer.from('攻略') })

test('a quest is claimed, answered, refused once and rewarded @iphone', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const { ledger, clock, quests, staff } = sandbox.world
  await loginAs('风见')
  const address = '/pagesTask/detail?taskId=4006'
  await open(address)
  await tapTwice(button(top, '领取任务'))
  await expect(top.getByText('进行中')).toBeVisible()
  // Items 400612, 400613 and 400615 are answered on the world directly, which leaves three for the
  // page.
  for (const item of [2, 3, 5]) quests.submit(gamerId, `40061${item}`, { text: '', files: [], chosen: [] })

  const step = (name: string) => top.getByRole('button', { name })
  // Opens a step, waits for its heading, lets the callback fill it in and submits with a double
  // tap. Waiting for the submitted mark on the step means the world already holds the answer when
  // the next one starts.
  async function answer(name: string, give: () => Promise<unknown>) {
    await step(name).tap()
    await expect(top.getByRole('heading', { name })).toBeVisible()
    await give()
    await tapTwice(button(top, '提交审核'))
    await expect(step(name).getByLabel('已提交')).toBeVisible()
  }
  await answer('写下你的通关心得', async () => {
    await top.getByLabel('说明').tap()
    // Without force, Playwright would wait for the button to become enabled and the message would
    // not be reached.
    await button(top, '提交审核').tap({ force: true }) // looks disabled, and says why
    await expect(page.getByText('请填写说明')).toBeVisible()
    await top.getByLabel('说明').fill('随便写写')
  })
  await answer('上传攻略文件', async () => {
    // Both files have the same name, and both must count: 2/3.
    await pickFiles(button(top, '添加'), [document('README'), document('README')])
    await expect(top.getByText('2/3')).toBeVisible()
  })
  await answer('你喜欢这次挑战的哪些地方', async () => {
    // B is tapped twice and so ends up unticked, which leaves A and C for the check on the world
    // below.
    for (const name of [/^A/, /^B/, /^C/, /^B/]) await top.getByRole('checkbox', { name }).tap()
  })
  const { submissions } = quests.claimOf(gamerId, '4006')!
  expect(submissions.get('400616')!.chosen).toEqual(['A', 'C'])

  staff.act('questItem', '400611', 'reject', { gamerId, reason: '请写得具体一些' })
  for (const item of [2, 3, 4, 5, 6]) staff.act('questItem', `40061${item}`, 'approve', { gamerId })
  await open(address)
  await step('未通过').tap()
  await expect(dialogWith(top, '审核未通过')).toContainText('请写得具体一些')
  await button(top, '我知道了').tap()
  await expect(top.getByLabel('说明')).toHaveValue('随便写写')
  await top.getByLabel('说明').fill('先探路，再集合，最后一关换成远程角色。')
  await button(top, '提交审核').tap()
  await expect(button(top, '审核中')).toBeDisabled()

  // Read before the last approval, so that the difference of 3000 covers nothing but what this
  // approval sets off.
  const coins = ledger.coins(gamerId)
  staff.act('questItem', '400611', 'approve', { gamerId })
  clock.advance(10 * SECOND)
  await open(address)
  await expect(button(top, '奖励已发放')).toBeVisible()
  expect(ledger.coins(gamerId) - coins).toBe(3000)
})

test('a price is paid once, and a quest that ends while it is open leaves by itself', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const { ledger, clock, quests, staff } = sandbox.world
  await loginAs('风见')
  await open('/pagesTask/detail?taskId=4007')
  const coins = ledger.coins(gamerId)
  await button(top, '领取任务').tap()
  await button(top, '确认领取').tap()
  await expect(page.getByText('领取任务需要支付20V币,是否确认领取?')).toBeVisible()
  // An exact name is needed because names match by substring otherwise, and the buttons tapped
  // earlier contain the same word.
  await tapTwice(page.getByRole('button', { name: '领取', exact: true }))
  await expect(top.getByText('进行中')).toBeVisible()
  // The ledger counts hundredths: the price of 20 coins is 2000, and a second payment would make
  // it 4000.
  expect(coins - ledger.coins(gamerId)).toBe(2000)
  staff.act('quest', '4007', 'takeDown')
  await pullDown(page)
  await expect(top.getByText('已下架')).toBeVisible()

  // The deadline is set before the page opens, so that the page loads a quest with four seconds
  // left.
  quests.must('4010').claimEndsAt = clock.now() + 4 * SECOND
  await open('/pagesTask/detail?taskId=4010')
  await expect(top.getByRole('timer').first()).toHaveText(/秒$/)
  // The gate is added after the countdown has been seen, so the first load is not held up. It
  // keeps the next detail request waiting, and meanwhile the page must show an empty timer with
  // the quest still in place. After the release the page has to give its message and leave.
  const { until, release } = gate()
  sandbox.faults.add({ path: '/gamerQuest/getQuestDetail/', until })
  await expect(top.getByRole('timer').first()).toHaveText('')
  await expect(top.getByRole('heading', { name: '点亮第一座灯塔' })).toBeVisible()
  release()
  await expect(page.getByText('该任务领取时间已结束')).toBeVisible()
  await expect(page).toHaveURL('/pages/post/post')
})
