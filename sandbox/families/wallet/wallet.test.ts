// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { DAY, HOUR } from '../../clock'
import type { Client } from '../../client'
import { openSandbox } from '../../openSandbox'
import { FIRST } from '../../world/accounts'

// A gamer with a real name and no past.
const [TEL, ID] = ['13800000025', '20025']
const holder = { name: '张三', halvenaNo: '99010119900101001X' }

let sandbox: ReturnType<typeof openSandbox>
let me: Client
beforeEach(() => {
  sandbox = openSandbox({ posts: 0 })
  me = sandbox.player(TEL)
})

const balance = async () => (await me.get('/vcoin/getMyCurrencyBalance')).data!

async function prepareWithdrawal() {
  sandbox.world.ledger.deposit(ID, 250_00, { type: '平台奖励', summary: '' }, 'income')
  await me.post('/halvena/gamerBindHalvena', holder)
  return (await me.get('/halvena/getMyHalvena')).data!.halvenaId
}

test.each([
  ['WechatPay', { amount: '', rechargeProductId: '802' }, '30.00'],
  ['AliPay', { amount: '1.15', rechargeProductId: '' }, '1.15'],
] as const)('a recharge by %s brings its coins once, when the bill is paid', async (payPlatform, order, amount) => {
  const { app, logins, world, player } = sandbox
  const before = world.ledger.coins(ID)
  const rechargeId = (await me.post('/vcoin/createPayRecharge', { ...order, payPlatform })).data!
  const query = (client = me) => client.post('/vcoin/queryRechargePayStatus/:rechargeId', { rechargeId })
  const start = () =>
    me.post('/vcoin/payRecharge', {
      rechargeId,
      payPlatform,
      scene: 'APP',
      wechatCode: logins.issueCode('wechat', 'wx'),
    })
  // As the phone finds it.
  const billOf = (reply: object) => /[\da-f-]{36}/.exec(JSON.stringify(reply))![0]

  const bills = [billOf(await start()), billOf(await start())]
  expect([(await query()).data?.platformPayStatus, world.ledger.coins(ID)]).toEqual(['NOT_PAY', before])
  for (const bill of bills) await app.request(`/sandbox/bills/${bill}/pay`, { method: 'POST' })

  expect((await query()).data?.platformPayStatus).toBe('PAY_SUCC')
  expect([(await start()).code, (await query(player(FIRST))).code]).toEqual(['bill.paid', 'data_not_found'])
  const { data: bill } = await me.post('/vcoin/getMyVcoinTransactionDetails', { pageNum: 1 })
  expect(bill).toMatchObject([{ dir: 'I', amount }, { amount: '240.00' }])
})

test('income waits 72 hours, and longer while a refund is open', async () => {
  const { ledger, clock } = sandbox.world
  const sell = (summary: string) => {
    const hold = ledger.pay('20001', 12_55, { type: '订单', summary })
    hold.earn(ID)
    return hold
  }
  const [, halted, refunded] = [sell('settled'), sell('halted'), sell('refunded')]
  halted.halt()
  refunded.back()
  clock.advance(71 * HOUR)
  expect((await balance()).vgoldBalance).toMatchObject({ balance: '0.00', pendingSettlementAmount: '22.60' })
  clock.advance(2 * HOUR)
  const { data: list } = await me.post('/vgold/settle/list', { pageNum: 1 })
  expect(list?.map(({ status }) => status)).toEqual(['STOP', 'PENDING', 'FINISH'])
  halted.earn(ID)
  expect((await balance()).vgoldBalance).toMatchObject({ balance: '22.60', pendingSettlementAmount: '0.00' })

  const info = (client: Client) => client.get('/vgold/settle/:settleId/info', { settleId: list![2]!.settleId })
  expect((await info(me)).data?.bizInfos).toContainEqual({ title: '服务费', value: '1.25' })
  expect((await info(sandbox.player(FIRST))).code).toBe('data_not_found')
})

test('a withdrawal is held until it fails or is paid out, and the income records add up', async () => {
  const { staff, clock } = sandbox.world
  const halvenaId = await prepareWithdrawal()
  const apply = async () => (await me.post('/withdraw/apply', { halvenaId, amount: '100' })).data?.withdrawalId
  const detail = async (id = '') => (await me.get('/withdraw/:id/detail', { id })).data

  expect((await me.post('/withdraw/calc', { amount: '100' })).data?.netArrivalAmount).toBe('95.88')
  const [failed, second] = await Promise.all([apply(), apply()])
  expect(second).toBeUndefined()
  expect(await balance()).toMatchObject({
    vgoldBalance: { balance: '150.00' },
    withdrawalId: failed,
    withdrawalingAmount: '100.00',
    isFirstWithdrawal: false,
  })
  staff.act('withdrawal', failed!, 'fail', { remark: '账号有误' })
  const { data: returned } = await me.post('/vgold/getMyIncomeDetails', { pageNum: 1, dir: 'I' })
  expect(returned?.transactions[0]).toMatchObject({ amount: '100.00', summary: '退回：提现到Halvena账号' })
  const paid = await apply()
  const { data: income } = await me.post('/vgold/getMyIncomeDetails', { pageNum: 1, dir: 'O' })
  expect(income).toMatchObject({ transactions: [{}, {}], monthStats: [{ income: '350.00', output: '200.00' }] })
  const total = async (statDt: string) =>
    (await me.post('/vgold/getMyVgoldTransactionTotalAmount', { dir: 'I', statDt })).data
  expect([await total(''), await total('2001-01')]).toEqual(['350.00', '0.00'])

  clock.advance(DAY)
  expect(await detail(failed)).toMatchObject({ status: 'FAIL', failReason: '账号有误' })
  expect(await detail(paid)).toMatchObject({ status: 'SUCC', thdActualTax: '4.12', ...holder })
  expect(await balance()).toMatchObject({ vgoldBalance: { balance: '150.00' }, withdrawaling: false })
  expect((await me.get('/vgold/getMyVgoldWithdrawalTotalAmount')).data).toBe('100.00')
  expect((await sandbox.player(FIRST).get('/withdraw/:id/detail', { id: paid! })).code).toBe('data_not_found')
})

test.each([
  ['POST /withdraw/apply', { amount: '99.99' }, '单笔提现金额不能低于100元'],
  ['POST /withdraw/apply', { amount: '250.01' }, '提现金额超过可提现余额'],
  ['POST /withdraw/apply', { amount: '100.001' }, '请输入正确的金额'],
  ['POST /withdraw/apply', { amount: '0x70' }, '参数 amount 应为数字'],
  ['POST /withdraw/apply', { amount: [100] }, '参数 amount 应为数字'],
  ['POST /withdraw/apply', { amount: '100', halvenaId: '810001' }, '请先绑定Halvena账号'],
  ['POST /halvena/gamerBindHalvena', holder, '若需换绑Halvena账号，请联系客服'],
  ['POST /halvena/gamerBindHalvena', { ...holder, halvenaNo: '99010119901301001X' }, '请输入正确的身份证号码'],
  ['POST /halvena/gamerBindHalvena', { ...holder, name: '张'.repeat(31) }, '最多输入30个字'],
  ['POST /vcoin/createPayRecharge', { payPlatform: 'AliPay', amount: '0.99' }, '充值金额不得少于1元'],
  ['POST /vcoin/createPayRecharge', { payPlatform: 'AliPay', amount: '-5' }, '请输入正确的金额'],
  ['POST /bankcard/updateBankcard', { bankcardId: '830001' }, '银行卡不存在'],
] as const)('%s refuses %o', async (endpoint, input, message) => {
  const halvenaId = await prepareWithdrawal()
  expect(await me.send(endpoint, { halvenaId, ...input })).toMatchObject({ message })
  expect((await balance()).vgoldBalance?.balance).toBe('250.00')
})

test('a temporary ticket binds Alipay once and is no login', async () => {
  const browser = sandbox.caller((await me.get('/gamer/getTemporaryTicket')).data)
  const bind = async () => (await browser.post('/alipay/zfbBindGamer', { authCode: 'code' })).code
  expect((await browser.get('/vcoin/getMyVcoinBalance')).code).toBe('invalidticket')
  expect([await bind(), await bind()]).toEqual(['succ', 'authCode.error'])
  expect((await me.get('/gamerCenter/getGamerSettingInfo')).data?.isConnectZFB).toBe(true)
})

test('the support code tells an expired login from a bad WeChat code', async () => {
  const ask = (code: string) => sandbox.caller('expired').post('/qrcode/getQrcode', { sceneCode: 'CZKF', code })
  expect([(await ask('')).code, (await ask('forged')).code]).toEqual(['invalidticket', 'authCode.error'])
})
