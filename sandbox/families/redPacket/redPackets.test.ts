// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import type { RedPacketSendBody } from '../../../src/api/redPacket'
import { chatUser } from '../../chat/users'
import { DAY } from '../../clock'
import { openSandbox } from '../../openSandbox'
import { people } from '../../world/people'

const [SENDER, FRIEND, OTHER] = ['20007', '20004', '20008']
const WEEKEND = 'weekend' // a group with the sender, without the friend

let sandbox: ReturnType<typeof openSandbox>
beforeEach(() => {
  sandbox = openSandbox({ posts: 0 })
  sandbox.world.ledger.deposit(SENDER, 10_000_00, { type: '', summary: '' })
  for (const account of sandbox.world.accounts.values()) account.isRealNameAuthed = true
  sandbox.world.accounts.get(SENDER)!.hasAlipay = true
})

const everybody = { receiveType: 'GROUP', imRoomId: 'square', postscript: '恭喜发财' }
const lucky: RedPacketSendBody = { ...everybody, redPacketType: 'SQ', amount: '10', quantity: '5' }
const personal = { redPacketType: 'GR', receiveType: 'CHAT', postscript: '收下', amount: '8.5' } as const

const coins = (gamerId: string) => sandbox.world.ledger.coins(gamerId)

async function sendCoins(body: RedPacketSendBody) {
  const { data, message } = await sandbox.as(SENDER).post('/vcoinRedPacket/sendVcoinRedPacket', body)
  expect(message).toBe('')
  return { redPacketId: data!.redpacketId }
}
const open = (gamerId: string, packet: { redPacketId: string }) =>
  sandbox.as(gamerId).post('/vcoinRedPacket/openVcoinRedPacket/:redPacketId', packet)
const detail = async (gamerId: string, packet: { redPacketId: string }) =>
  (await sandbox.as(gamerId).get('/vcoinRedPacket/getVcoinRedPacketDetail/:redPacketId', packet)).data!

/** The newest card in a chat, as everybody sees it. */
const card = (groupID: string) => {
  const cards = sandbox.world.chat.group(groupID).messages.filter(({ onlyFor }) => !onlyFor)
  const { payload } = cards.at(-1)!.content as { payload: { data: string } }
  return JSON.parse(payload.data) as object
}

test('of twenty who open a lucky packet at once, five win, and the shares add up to it', async () => {
  const packet = await sendCoins(lucky)
  const takers = people.slice(1, 21).map(({ gamerId }) => gamerId)
  const before = takers.map(coins)
  const replies = await Promise.all(takers.map(gamerId => open(gamerId, packet)))

  const won = replies.flatMap(({ data }) => (data ? [Number(data.amount) * 100] : []))
  expect(won).toHaveLength(5)
  expect(Math.min(...won)).toBeGreaterThan(0)
  expect(won.reduce((sum, share) => sum + Math.round(share), 0)).toBe(10_00)
  expect(takers.reduce((sum, gamerId, i) => sum + coins(gamerId) - before[i]!, 0)).toBe(10_00)
  expect(replies.filter(({ message }) => message === '红包已领完')).toHaveLength(15)

  const { vcoinRedPacketReceiveResults: rows = [], ...rest } = await detail(SENDER, packet)
  expect(rest).toMatchObject({ status: 'all_received', receiveQuantity: 5, receiveAmount: '10.00' })
  expect(rows.filter(({ isBestLuck }) => isBestLuck)).toHaveLength(1)
  expect(card('square')).toMatchObject({ redPacketId: packet.redPacketId, isReceiveOver: true })
  expect(sandbox.world.ledger.audit()).toEqual([])
})

test('what nobody took goes back after a day', async () => {
  const { clock } = sandbox.world
  const before = coins(SENDER)
  const body = { ...everybody, redPacketType: 'PT', unitAmount: '2.5', quantity: '3', amount: '7.5' } as const
  const packet = await sendCoins(body)
  expect(coins(SENDER)).toBe(before - 7_50)
  expect(await open(FRIEND, packet)).toMatchObject({ data: { amount: '2.50' } })
  expect(await open(FRIEND, packet)).toMatchObject({ code: 'redPacket.RECEIVE_ALREADY' })
  // Somebody may take a share of their own packet.
  await open(SENDER, packet)

  clock.advance(DAY)
  expect(coins(SENDER)).toBe(before - 2_50)
  expect(await open(OTHER, packet)).toMatchObject({ message: '红包已过期' })
  expect((await detail(OTHER, packet)).status).toBe('expires')
  expect(card('square')).toMatchObject({ isExpire: true })
})

test('a personal packet is for one, and seen by two', async () => {
  const packet = await sendCoins({ ...personal, receiveGamerIds: [FRIEND] })
  expect(await detail(SENDER, packet)).toMatchObject({
    status: 'no_receive',
    vcoinRedPacketReceiveResults: [{ gamerId: FRIEND, isReceive: false }],
  })
  expect(await open(OTHER, packet)).toMatchObject({ code: 'data_not_found' })
  expect(await open(SENDER, packet)).toMatchObject({ message: '该红包仅限指定成员领取' })
  expect(await open(FRIEND, packet)).toMatchObject({ data: { amount: '8.50' } })
  expect(await detail(FRIEND, packet)).toMatchObject({ status: 'received', myReceiveAmount: '8.50' })
})

test.each([
  ['outside of the group', { imRoomId: WEEKEND }, {}, 'redPacket.NOT_GROUP_MEMBER'],
  ['without a real name', {}, { isRealNameAuthed: false }, 'gamer.realnameAuth.gamerNotRealNameAuthed'],
])('somebody %s takes nothing', async (_who, target, account, code) => {
  const packet = await sendCoins({ ...lucky, ...target })
  Object.assign(sandbox.world.accounts.get(FRIEND)!, account)
  expect(await open(FRIEND, packet)).toMatchObject({ code })
  expect((await detail(FRIEND, packet)).receiveQuantity).toBe(0)
})

test('a paid packet appears in the chat when its bill is paid, and goes to those with Alipay', async () => {
  const { app, world, as } = sandbox
  const send = () => as(SENDER).post('/redPacket/sendRedPacket', { ...lucky, amount: '0.05' })
  const { redpacketId, appPayInfo } = (await send()).data!
  const status = async (gamerId = SENDER) =>
    (await as(gamerId).get('/redPacket/queryPayStatus/:redpacketId', { redpacketId })).data?.status
  const packet = { redPacketId: redpacketId }
  expect([await status(), await status(OTHER)]).toEqual(['PAYING', undefined])
  expect(await as(FRIEND).post('/redPacket/openRedPacket/:redPacketId', packet)).toMatchObject({
    code: 'data_not_found',
  })

  await app.request(`/sandbox/bills/${appPayInfo.split('=')[1]}/pay`, { method: 'POST' })
  expect(await status()).toBe('SUCCESS')
  expect(card('square')).toMatchObject({ businessID: 'send_red_packet_msg', ...packet })
  const take = () => as(FRIEND).post('/redPacket/openRedPacket/:redPacketId', packet)
  expect((await take()).code).toContain('BIND_ALIPAY_FIRST')
  world.accounts.get(FRIEND)!.hasAlipay = true
  expect(await take()).toMatchObject({ data: { amount: '0.01' } })

  world.accounts.get(SENDER)!.hasAlipay = false
  expect((await send()).code).toContain('BIND_ALIPAY_FIRST')
})

test('a bill cannot be paid once the group of its packet is gone', async () => {
  const { app, world, as } = sandbox
  const { redpacketId, appPayInfo } = (await as(SENDER).post('/redPacket/sendRedPacket', lucky)).data!
  world.chat.dissolveGroup('square')
  const reply = await app.request(`/sandbox/bills/${appPayInfo.split('=')[1]}/pay`, { method: 'POST' })
  expect(await reply.json()).toMatchObject({ message: '仅群成员可以发红包' })
  expect(await as(SENDER).get('/redPacket/queryPayStatus/:redpacketId', { redpacketId })).toMatchObject({
    data: { status: 'PAYING' },
  })
  expect(world.redPackets.all.has(redpacketId)).toBe(false)
})

test('nobody pays a packet for a member who has left the group or deleted their account', async () => {
  const { app, world, as } = sandbox
  const body = { ...everybody, redPacketType: 'ZS' as const, receiveGamerIds: [FRIEND], amount: '8.5' }
  const { appPayInfo } = (await as(SENDER).post('/redPacket/sendRedPacket', body)).data!
  world.chat.removeMember('square', chatUser(FRIEND))
  const paid = await app.request(`/sandbox/bills/${appPayInfo.split('=')[1]}/pay`, { method: 'POST' })
  expect.soft(await paid.json()).toMatchObject({ message: '该成员已不在群内' })

  world.closedAccounts.close(world.gamers.get(OTHER)!)
  expect
    .soft(await as(SENDER).post('/vcoinRedPacket/sendVcoinRedPacket', { ...body, receiveGamerIds: [OTHER] }))
    .toMatchObject({ message: '该成员已不在群内' })
})

test('nobody pays a packet for somebody who has blocked them, and sending one lifts the own block', async () => {
  const { app, world, as } = sandbox
  const body = { ...personal, receiveGamerIds: [FRIEND] }
  const block = (by: string, gamerId: string) => as(by).post('/gamer/addBlacklist/:gamerId', { gamerId })
  const { appPayInfo } = (await as(SENDER).post('/redPacket/sendRedPacket', body)).data!
  await block(FRIEND, SENDER)
  const before = coins(SENDER)
  for (const path of ['/vcoinRedPacket/sendVcoinRedPacket', '/redPacket/sendRedPacket'] as const)
    expect(await as(SENDER).post(path, body)).toMatchObject({ message: '暂时无法给TA发红包' })
  const paid = await app.request(`/sandbox/bills/${appPayInfo.split('=')[1]}/pay`, { method: 'POST' })
  expect(await paid.json()).toMatchObject({ message: '暂时无法给TA发红包' })
  expect(coins(SENDER)).toBe(before)

  await block(SENDER, OTHER)
  await sendCoins({ ...personal, receiveGamerIds: [OTHER] })
  expect(world.community.blocks.has(SENDER, OTHER)).toBe(false)

  world.closedAccounts.close(world.gamers.get(OTHER)!)
  expect(
    await as(SENDER).post('/vcoinRedPacket/sendVcoinRedPacket', { ...personal, receiveGamerIds: [OTHER] }),
  ).toMatchObject({ message: '暂时无法给TA发红包' })
})

test.each([
  [{ amount: '5000.1' }, '红包金额最高5000'],
  [{ amount: '1.25' }, '只允许一位小数'],
  [{ amount: '-1' }, '只允许一位小数'],
  [{ quantity: '0' }, '请输入正确个数'],
  [{ amount: '0.1', quantity: '11' }, '单个红包不能少于0.01'],
  [{ redPacketType: 'PT', unitAmount: '2.5' }, '红包金额不正确'],
  [{ redPacketType: 'ZS', receiveGamerIds: [SENDER] }, '请指定成员'],
  [{ redPacketType: 'ZS', imRoomId: WEEKEND, receiveGamerIds: [FRIEND] }, '该成员已不在群内'],
  [{ redPacketType: 'ZS', receiveType: 'CHATROOM', receiveGamerIds: [FRIEND] }, '聊天室不支持专属红包'],
  [{ ...personal, receiveGamerIds: [] }, '请指定成员'],
  [{ imRoomId: 'rookies' }, '仅群成员可以发红包'],
  [{ imRoomId: 'nowhere' }, '仅群成员可以发红包'],
  [{ postscript: '长'.repeat(31) }, '最多输入30个字'],
  [{ amount: '5000' }, '余额不足，请充值'],
] as const)('sending is refused with %o', async (change, message) => {
  sandbox.world.ledger.pay(SENDER, coins(SENDER) - 4999_00, { type: '', summary: '' })
  const before = coins(SENDER)
  const body = { ...lucky, ...change } as RedPacketSendBody
  expect(await sandbox.as(SENDER).post('/vcoinRedPacket/sendVcoinRedPacket', body)).toMatchObject({ message })
  expect(coins(SENDER)).toBe(before)
})
