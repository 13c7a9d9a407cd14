/*
 * Serves the lists and totals of cash packets that a gamer sent or received. Both sides are first
 * reduced to entries with an amount and a time, which narrow() filters by month and sorts; a list
 * then goes through paged(), while a total adds up the same entries across every page.
 */
import type { MyRedPacketApi, MyRedPacketRow, RedPacketFilter } from '../../../src/api/redPacket'
import { formatDateTime, formatMonth } from '../../dates'
import type { Input } from '../../input'
import { formatCents, type Cents } from '../../market/money'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { authorOf } from '../community/rows'
import { typeNames } from './details'
import type { ChatPacket } from './redPackets.area'

/** What one gamer paid into a packet, or got out of it. */
interface Entry {
  /**
   * For a sender, amount is the whole packet and at the time of sending; for a taker, they are the
   * share and the time it was taken. A packet can therefore fall in different months for the two.
   */
  packet: ChatPacket
  amount: Cents
  at: number
}

const PAGE_SIZE = 20

/** Those of the requested month, newest first. */
function narrow(entries: Entry[], input: Input<RedPacketFilter>) {
  // An empty month means no limit. The format is checked before filtering, so a wrong one is
  // refused even for a gamer without packets.
  const month = input.text('tradingDt')
  if (month && !/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) throw new Refusal('param.error', '月份不正确')
  return entries.filter(({ at }) => !month || formatMonth(at) === month).sort((a, b) => b.at - a.at)
}

const keyOf = ({ packet }: Entry) => packet.redPacketId
/**
 * Without entries the sum is 0, so a gamer who has no packets still gets a total.
 */
const statistics = (entries: Entry[]) => ({
  totalAmount: formatCents(entries.reduce((sum, { amount }) => sum + amount, 0)),
})
const toRow = ({ packet, amount }: Entry): MyRedPacketRow => ({
  redPacketType: packet.type,
  redPacketTypeName: typeNames[packet.type],
  amount: formatCents(amount),
})

/** The cash red packets that a gamer has sent and received. */
export default serve<MyRedPacketApi>(({ world }) => {
  // Packets in the other currency are left out of lists and totals alike. The map is read on each
  // request, so new packets show up at once.
  const cashPackets = () => [...world.redPackets.all.values()].filter(({ currency }) => currency === 'CASH')
  const sent = (me: Gamer): Entry[] =>
    cashPackets()
      .filter(packet => packet.senderId === me.gamerId)
      .map(packet => ({ packet, amount: packet.amount, at: packet.sentAt }))
  // One entry for each share the gamer took, none for packets left untouched.
  const received = (me: Gamer): Entry[] =>
    cashPackets().flatMap(packet =>
      packet.takers.filter(taker => taker.gamerId === me.gamerId).map(({ amount, at }) => ({ packet, amount, at })),
    )

  const toSentRow = (entry: Entry): MyRedPacketRow => ({ ...toRow(entry), sendDt: formatDateTime(entry.at) })
  const toReceivedRow = (entry: Entry): MyRedPacketRow => ({
    ...toRow(entry),
    sendGamerName: authorOf(world, entry.packet.senderId).gamerName,
    receiveDt: formatDateTime(entry.at),
  })

  return {
    'POST /redPacket/getMySendRedpackets': ({ me, input }) =>
      paged(input, narrow(sent(me), input), keyOf, toSentRow, PAGE_SIZE),
    'POST /redPacket/getMyReceiveRedpackets': ({ me, input }) =>
      paged(input, narrow(received(me), input), keyOf, toReceivedRow, PAGE_SIZE),
    'POST /redPacket/getMySendRedpacketStatistics': ({ me, input }) => statistics(narrow(sent(me), input)),
    'POST /redPacket/getMyReceiveRedpacketStatistics': ({ me, input }) => statistics(narrow(received(me), input)),
  }
})
