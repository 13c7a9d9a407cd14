// @vitest-environment node
import { expect, test } from 'vitest'
import type { ButlerOrderMessageData } from '../../src/api/customizedOrder'
import { chatUser } from '../chat/users'
import { MINUTE, SECOND } from '../clock'
import { openSandbox } from '../openSandbox'
import { BUTLER, FIRST } from '../world/accounts'

const [BUYER, BUYER_ID, BUTLER_ID] = ['13800000025', '20025', '20029']
const request = {
  buyGamerId: BUYER_ID,
  skillsrvZoneId: '451',
  serviceItem: '组队',
  serviceRequire: '三缺一',
  price: '12.5',
  serviceStartDt: '2031-3-9 8:5:00',
  serviceEndDt: '2031-03-09 10:00:00',
} as const

test.each([
  ['gamerCancelOrder payOrder', { status: 'CANCEL', cancelStatusScene: 'BUY_CANCEL' }, 'CANCEL', 0],
  ['housekeeperCancelOrder', { status: 'CANCEL', cancelStatusScene: 'HOUSEKEEPER_CANCEL' }, 'CANCEL', 0],
  ['wait', { status: 'CANCEL', cancelStatusScene: 'PAY_EXPIRED_CANCEL' }, 'CANCEL', 0],
  ['payOrder payOrder wait', { status: 'SERVICE', canRefund: true, payCutoffDt: 0 }, 'PAYED', 12_50],
  ['payOrder refund', { status: 'CANCEL', cancelStatusScene: 'REFUND' }, 'PAYED ADMINREFUND', 0],
  ['payOrder applyRefund agree', { status: 'CANCEL', cancelStatusScene: 'REFUND' }, 'PAYED REFUNDING REFUND', 0],
  [
    'payOrder applyRefund refuse',
    { status: 'SERVICE', canRefund: false, rejectReason: '已开始' },
    'PAYED REFUNDING REJECTREFUND',
    12_50,
  ],
  [
    'payOrder applyRefund gamerCancelRefundApply confirmOrderFinish',
    { status: 'FINISH' },
    'PAYED REFUNDING SERVICE FINISH',
    12_50,
  ],
])('%s', async (steps, expected, cards, spent) => {
  const { player, world } = openSandbox({ posts: 0 })
  const [buyer, butler] = [player(BUYER), player(BUTLER)]
  const coins = world.ledger.coins(BUYER_ID)
  const customizedOrderId = (await butler.post('/customizedOrder/createOrder', request)).data!

  for (const step of steps.split(' ')) {
    if (step === 'wait') world.clock.advance(30 * MINUTE)
    else if (world.staff.list().butler!.includes(step))
      world.staff.act('butler', customizedOrderId, step, { remark: '已开始' })
    else
      await (step.startsWith('housekeeper') ? butler : buyer).post(`/customizedOrder/${step as 'payOrder'}`, {
        customizedOrderId,
      })
  }

  const { data } = await buyer.get('/customizedOrder/getCustomizedOrder/:customizedOrderId', { customizedOrderId })
  expect(data).toMatchObject({ ...expected, orderIdentity: 'BUY', serviceStartDt: '2031-03-09 08:05:00' })
  expect(coins - world.ledger.coins(BUYER_ID)).toBe(spent)
  expect(world.ledger.settlements(BUTLER_ID)[0]?.amount === 11_25).toBe(data?.status === 'FINISH')
  const sent = world.chat
    .room(chatUser(BUYER_ID), `C2C${chatUser(BUTLER_ID)}`)
    .messages.flatMap(({ content }) =>
      content.type === 'TIMCustomElem' ? (JSON.parse(content.payload.data) as ButlerOrderMessageData).status : [],
    )
  expect(sent.join(' ')).toBe(`NOPAY ${cards}`)
})

test.each([
  [FIRST, 'createOrder', {}, '只有服务管家可以创建定制订单'],
  [BUTLER, 'createOrder', { buyGamerId: BUTLER_ID }, '玩家信息错误'],
  [BUTLER, 'createOrder', { price: '0' }, '请输入正确价格~'],
  [BUTLER, 'createOrder', { serviceStartDt: '2031-2-30 8:00:00' }, '请选择服务开始时间'],
  [BUTLER, 'createOrder', { serviceEndDt: '2031-3-9 8:00:00' }, '服务结束时间应晚于开始时间'],
  [BUTLER, 'payOrder', { customizedOrderId: '720005' }, '你不能进行此操作'],
  [BUYER, 'payOrder', { customizedOrderId: '720005' }, '订单不存在'],
] as const)('%s cannot %s with %o', async (tel, action, change, message) => {
  const { player } = openSandbox({ posts: 0 })
  expect(await player(tel).send(`POST /customizedOrder/${action}`, { ...request, ...change })).toMatchObject({
    message,
  })
})

test('a butler who is away writes one order for what a player asks', () => {
  const { autoplay, world } = openSandbox({ posts: 0 })
  const { chat, clock, butlerOrders } = world
  autoplay.start()
  for (const text of ['想找人打副本', '最好是今晚']) {
    const room = chat.room(chatUser(BUYER_ID), `C2C${chatUser(BUTLER_ID)}`)
    chat.post(room, chatUser(BUYER_ID), { type: 'TIMTextElem', payload: { text } }, { device: 'phone' })
    clock.advance(5 * SECOND)
    autoplay.tick()
  }
  autoplay.stop()
  expect(butlerOrders.all.filter(({ buyerId }) => buyerId === BUYER_ID)).toMatchObject([
    { state: 'WAIT_PAY', requirements: '想找人打副本' },
  ])
})
