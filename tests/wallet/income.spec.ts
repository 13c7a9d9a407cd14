import type { Locator } from '@playwright/test'
import { DAY } from '../../sandbox/clock'
import { sampleProof } from '../../sandbox/market/c2c/samples'
import { expect, test } from '../fixtures'
import { button, closeUnsure, gate, tapTwice } from '../steps'

const ID_NUMBER = '99010119900101001X'

/** The texts of a list's rows, without their times. */
const rowsOf = (top: Locator) => top.locator('li button > :first-child')
const factsOf = (top: Locator) => top.locator('dl > div:visible')

test('orders become income, and the income a first withdrawal', async ({ page, top, open, loginAs, sandbox }) => {
  test.slow()
  // A seller without a past, whose service costs 50 coins. The platform keeps 10 %.
  const [seller, buyer] = ['20028', '20007']
  const { world } = sandbox
  world.ledger.deposit(buyer, 200_00, { type: '充值', summary: '充值' })
  const sku = world.catalogue.sellers.get(seller)!.skus[0]!
  sku.customDiscountRate = 100
  const terms = { skuId: sku.skuId, skuVersion: sku.skuVersion, choice: '', payAmount: 50_00 }
  for (const isRefunded of [false, false, false, true]) {
    const order = world.c2c.create(buyer, terms)
    world.c2c.move(order, 'seller', 'confirmAccept')
    world.c2c.uploadProof(order, 'seller', sampleProof(order))
    world.c2c.move(order, 'buyer', 'confirmFinish')
    if (isRefunded) world.c2c.refundByStaff(order)
  }

  await page.clock.install()
  await loginAs('长安旧梦')
  const figures = top.locator('b')

  await test.step('three orders wait for their settlement; a refunded one does not count', async () => {
    await open('/pagesWallet/myIncome')
    await expect(figures).toHaveText(['0.00', '135.00', '0.00'])
    await open('/pagesWallet/settlementRecord')
    await expect(rowsOf(top)).toHaveText([/^结算未通过-.+45\.00$/, ...Array<RegExp>(3).fill(/^待结算-.+45\.00$/)])
    await rowsOf(top).last().tap()
    await expect(factsOf(top)).toContainText(['订单金额50.00', '服务费5.00'])
    await expect(button(top, '查看订单')).toBeVisible()
  })

  await test.step('three days later they are income', async () => {
    world.clock.advance(3 * DAY)
    await open('/pagesWallet/myIncome')
    await expect(figures).toHaveText(['135.00', '0.00', '135.00'])
  })

  await test.step('the payout account is bound', async () => {
    await button(top, '提现').tap()
    await button(top, '现在绑定').tap()
    await expect(button(top, '确认提现')).toBeHidden()
    await button(top.getByRole('dialog'), '现在绑定').tap()
    await top.getByLabel('实名名称').fill('张三')
    await top.getByLabel('Halvena账号(身份证)').fill(ID_NUMBER.toLowerCase())
    await button(top, '确定').tap()
    await expect(page.getByText('请输入正确的身份证号码')).toBeVisible()
    await top.getByLabel('Halvena账号(身份证)').fill(ID_NUMBER)
    await button(top, '确定').tap()
    await button(top, '确定绑定').tap()
    await expect(top.getByText(`Halvena账号：${ID_NUMBER}`)).toBeVisible()
    await expect(top.getByRole('dialog')).toHaveCount(0)
  })

  await test.step('the amount is priced', async () => {
    await top.getByLabel('提现金额').fill('135.01')
    await expect(top.getByRole('alert')).toHaveText('提现金额超过可提现余额')
    await top.getByLabel('提现金额').fill('120')
    await expect(factsOf(top)).toHaveText(['预估税金¥ 4.93', '预估到账¥ 115.07'])
    await button(top, /^预估税金/).tap()
    await expect(top.locator('.D_DIN')).toHaveText(['120.00', '4.93', '1.20', '0.08', '0.03', '0.02', '3.60', '115.07'])
    await button(top, '返回').tap()
  })

  await test.step('both agreements are read, from the start again after closing', async () => {
    const sheet = top.getByRole('dialog')
    async function accept(title: string) {
      await expect(sheet.getByText(title)).toBeVisible()
      await expect(button(sheet, /^同意并继续（\ds）$/)).toBeDisabled()
      await page.clock.fastForward(8000)
      await button(sheet, '同意并继续').tap()
    }
    sandbox.faults.add({ path: 'WithdrawCashAgreement', body: { code: 'succ' }, times: 1 })
    await top.getByRole('checkbox').tap()
    await expect(page.getByText('协议加载失败')).toBeVisible()
    await expect(sheet).toHaveCount(0)

    await top.getByRole('checkbox').tap()
    await accept('提现协议(1/2)')
    await button(sheet, '关闭').tap()
    await expect(top.getByRole('checkbox')).not.toBeChecked()

    await button(top, '确认提现').tap()
    await accept('提现协议(1/2)')
    await accept('自由职业者服务协议(2/2)')
    await expect(top.getByRole('checkbox')).toBeChecked()
    expect(world.withdrawals.of(seller)).toEqual([])
  })

  await test.step('a double tap applies once', async () => {
    const applications: string[] = []
    page.on('request', request => request.url().endsWith('/withdraw/apply') && applications.push(request.url()))
    await tapTwice(button(top, '确认提现'))
    await expect(top.getByText('已提交')).toBeVisible()
    await expect(figures).toHaveText('￥120.00')
    await expect(factsOf(top)).toContainText(['预估税金¥4.93', '预估到账¥ 115.07'])
    expect(applications).toHaveLength(1)
    await button(top, '返回').tap()
    await expect(top.getByRole('heading', { name: '收入详情' })).toBeVisible()
  })

  await test.step('the lists add up: 135 in, 120 out, 15 left', async () => {
    await expect(figures).toHaveText(['15.00', '0.00', '15.00'])
    await button(top, '收入记录').tap()
    await button(top, '查看全部月份').tap()
    await expect(top.getByText('总计：135.00')).toBeVisible()
    await expect(figures).toHaveText(['45.00', '45.00', '45.00'])
    await top.getByRole('tab', { name: '支出' }).tap()
    await expect(top.getByText('总计：120.00')).toBeVisible()
    await expect(figures).toHaveText(['120.00'])

    await open('/pagesWallet/income/index')
    await expect(top.locator('section header b')).toHaveText(['135.00', '120.00'])
    await expect(rowsOf(top)).toContainText(['-120.00', '+45.00', '+45.00', '+45.00'])
    await rowsOf(top).first().tap()
    await button(top, '查看提现详情').tap()
    await expect(top.getByRole('heading', { name: '提现中' })).toBeVisible()
  })

  await test.step('a day later it is paid out', async () => {
    world.clock.advance(DAY)
    await open('/pagesWallet/withdrawalRecord')
    await expect(rowsOf(top)).toHaveText(['提现-提现成功120.00'])
    await rowsOf(top).tap()
    await expect(factsOf(top)).toContainText(['实际扣除税金¥ 4.93', '实际到账¥ 115.07'])
  })
})

test('a month keeps one header across pages, and none under another tab', async ({ top, open, loginAs, sandbox }) => {
  const { clock, ledger } = sandbox.world
  const reward = () => ledger.deposit('20028', 50_00, { type: '平台奖励', summary: '奖励' }, 'income')
  clock.past(40 * DAY, reward)
  Array.from({ length: 25 }, reward)
  const totals = top.locator('section header b')

  await loginAs('长安旧梦')
  await open('/pagesWallet/income/index')
  await rowsOf(top).nth(19).scrollIntoViewIfNeeded()
  await expect(rowsOf(top)).toHaveCount(26)
  await expect(totals).toHaveText(['1,250.00', '50.00'])
  await expect(totals.first()).toBeInViewport()

  const { until, release } = gate()
  sandbox.faults.add({ path: '/vgold/getMyIncomeDetails', until, status: 500, times: 1 })
  await top.getByRole('tab', { name: '支出' }).tap()
  await expect(totals).toHaveCount(0)
  release()
  await button(top, '点击重试').tap()
  await expect(top.getByText('暂无记录')).toBeVisible()
})

test('a later withdrawal needs only the tick, and survives failed requests @iphone', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const failOnce = (path: string) => sandbox.faults.add({ path, status: 500, times: 1 })
  const tick = top.getByRole('checkbox')
  await loginAs('夜航船')
  await open('/pagesWallet/withdrawal')
  await button(top, '确认提现').tap()
  await expect(page.getByText('请输入提现金额')).toBeVisible()
  await top.getByLabel('提现金额').fill('100')
  await expect(top.getByText('¥ 95.88')).toBeVisible()
  await button(top, '确认提现').tap()
  await expect(page.getByText('请阅读并同意提现协议')).toBeVisible()
  await tick.tap()
  await expect(tick).toBeChecked()

  for (const path of ['/getMyHalvena', '/getMyCurrencyBalance', '/withdraw/calc', '/withdraw/apply']) failOnce(path)
  await open('/pagesWallet/withdrawal')
  await button(top, '点击重试').tap()
  await expect(top.getByText(/可提现金额\s*--/)).toBeVisible()
  await button(top, '点击重试').tap()
  await expect(tick).toBeChecked()
  await top.getByLabel('提现金额').fill('100')
  await button(top, '重试').tap()
  await expect(top.getByText('¥ 95.88')).toBeVisible()
  await Promise.all([page.waitForResponse('**/withdraw/apply'), button(top, '确认提现').tap()])
  await closeUnsure(page)
  await button(top, '确认提现').tap()
  await expect(top.getByText('已提交')).toBeVisible()
})

test('a retry is offered only where it can succeed', async ({ top, open, loginAs, sandbox }) => {
  await loginAs('夜航船')
  for (const [address, text] of [
    ['withdrawalRecordDetail?id=..', '未查询到数据'],
    ['taxDetail?price=abc', '未查询到数据'],
    ['taxDetail?price=5', '单笔提现金额不能低于100元'],
  ]) {
    await open(`/pagesWallet/${address}`)
    await expect(top.locator('.empty-view')).toHaveText(text!)
  }

  sandbox.faults.add({ path: '/withdraw/calc', status: 500, times: 1 })
  await open('/pagesWallet/taxDetail?price=100&id=820001')
  await button(top, '点击重试').tap()
  await expect(top.getByText('95.88')).toBeVisible()
})
