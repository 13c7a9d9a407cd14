// @vitest-environment node
import { expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'
import { emptied } from './cashHistory'

const [SENDER, TAKER] = ['20010', '20011']

function openPackets() {
  // The explicit amounts replace the sums that emptied would take from the takers, which would be
  // 10 and 0 cents. The second packet goes out 1e10 milliseconds after the first, almost 116 days,
  // which puts it in June.
  const sandbox = openSandbox()
  // Sent in the last minute of February, taken in March.
  const sentAt = new Date(2024, 1, 29, 23, 59).getTime()
  const takers = [{ gamerId: TAKER, amount: 10, at: new Date(2024, 2, 1, 0, 1).getTime() }]
  for (const packet of [
    emptied({ redPacketId: '1', type: 'SQ', senderId: SENDER, amount: 500, sentAt, takers }),
    emptied({ redPacketId: '2', type: 'GR', senderId: SENDER, amount: 20, sentAt: sentAt + 1e10, takers: [] }),
  ])
    sandbox.world.redPackets.all.set(packet.redPacketId, packet)
  return sandbox
}

test.each([
  ['Send', SENDER, '', ['0.20', '5.00'], '5.20'],
  ['Send', SENDER, '2024-02', ['5.00'], '5.00'],
  ['Send', TAKER, '', [], '0.00'],
  ['Receive', TAKER, '2024-03', ['0.10'], '0.10'],
  ['Receive', TAKER, '2024-02', [], '0.00'],
  ['Receive', SENDER, '', [], '0.00'],
] as const)('%s, gamer %s, month "%s"', async (side, gamerId, tradingDt, amounts, totalAmount) => {
  // Sender and taker see the first packet in different months, February and March. Without a month
  // both sent packets count, newest first: 20 + 500 = 520 cents.
  const me = openPackets().as(gamerId)
  const { data } = await me.post(`/redPacket/getMy${side}Redpackets`, { tradingDt, pageNum: 1 })
  expect(data!.map(row => row.amount)).toEqual(amounts)
  expect((await me.post(`/redPacket/getMy${side}RedpacketStatistics`, { tradingDt })).data).toEqual({ totalAmount })
})

test('a malformed month is refused', async () => {
  // The month needs two digits, so 2024-3 is refused where 2024-03 would pass.
  const reply = await openSandbox().as(SENDER).post('/redPacket/getMySendRedpacketStatistics', { tradingDt: '2024-3' })
  expect(reply).toMatchObject({ code: 'param.error' })
})
