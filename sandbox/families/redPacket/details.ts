/*
 * Turns stored packets into the detail that a viewer sees. Packets from chats and from posts are
 * stored differently, so each of the two exported detail functions first brings its own into the
 * common shape Sent. toDetail then fills in the shared fields for the viewer, and receivers lists
 * the takers. Nothing here changes a packet.
 */
import type {
  RedPacketDetail,
  RedPacketReceiveResult,
  RedPacketStatus,
  RedPacketType,
} from '../../../src/api/redPacket'
import { formatDateTime } from '../../dates'
import { formatCents, type Cents } from '../../market/money'
import { shareStatus, totalOf, type SharedMoney } from '../../market/shares'
import type { Gamer, World } from '../../world'
import type { Post } from '../../world/community'
import { sharesOf } from '../../world/community/redPackets'
import { authorOf } from '../community/rows'
import type { ChatPacket } from './redPackets.area'

export const typeNames: Record<RedPacketType, string> = {
  PT: '普通红包',
  SQ: '拼手气红包',
  ZS: '专属红包',
  GR: '个人红包',
}

/** What chat packets and those of posts have in common. */
interface Sent {
  senderId: string
  sentAt: number
  type: RedPacketType
  amount: Cents
  quantity: number
  receiverId?: string
  money: SharedMoney
}

/**
 * A share that is still free counts as no_receive for a viewer other than the named receiver,
 * including one who isn't logged in.
 */
function statusOf({ money, receiverId }: Sent, now: number, me?: Gamer): RedPacketStatus {
  const status = shareStatus(money, now, me?.gamerId)
  return status === 'wait_receive' && receiverId && receiverId !== me?.gamerId ? 'no_receive' : status
}

/** Who took a share, and who is still awaited. */
function receivers(world: World, { type, money, receiverId }: Sent): RedPacketReceiveResult[] | undefined {
  const { takers, shares } = money
  const person = (gamerId: string) => {
    const { gamerAvatar: receiveGamerAvatar, gamerName: receiveGamerName } = authorOf(world, gamerId)
    return { gamerId, receiveGamerAvatar, receiveGamerName }
  }
  const isOver = shareStatus(money, world.clock.now()) !== 'wait_receive'
  // The best luck is settled only when the packet is over, since a later share could still beat
  // it. Sorting a copy leaves the takers in their stored order, and in a tie the earlier entry
  // wins: of 5, 9 and 9 it is the second.
  const best = type === 'SQ' && isOver ? takers.toSorted((a, b) => b.amount - a.amount)[0] : undefined
  const rows = takers.map(taker => ({
    ...person(taker.gamerId),
    receiveDt: formatDateTime(taker.at),
    isReceive: true,
    amount: formatCents(taker.amount),
    isBestLuck: taker === best,
  }))
  // While the named receiver's share is still there, the list is that one person, without an
  // amount.
  if (receiverId && shares.length) return [{ ...person(receiverId), receiveDt: '', isReceive: false }]
  return rows.length ? rows : undefined
}

function toDetail(world: World, sent: Sent, me?: Gamer) {
  const { senderId, sentAt, type, amount, quantity, money } = sent
  const { gamerAvatar: avatar, gamerName: sendGamerName } = authorOf(world, senderId)
  // Without a viewer the id is undefined and matches no taker, so myReceiveAmount stays undefined.
  const mine = money.takers.find(({ gamerId }) => gamerId === me?.gamerId)
  // What was taken is derived from what is left: with a quantity of 5 and two shares left, 3 were
  // received, and 1000 cents less 350 in those shares gives 650.
  return {
    gamerId: senderId,
    avatar,
    sendGamerName,
    createDt: formatDateTime(sentAt),
    status: statusOf(sent, world.clock.now(), me),
    redPacketType: type,
    redPacketTypeName: typeNames[type],
    myReceiveAmount: mine && formatCents(mine.amount),
    receiveQuantity: quantity - money.shares.length,
    quantity,
    amount: formatCents(amount),
    receiveAmount: formatCents(amount - totalOf(money.shares)),
  }
}

export function chatPacketDetail(world: World, packet: ChatPacket, me?: Gamer): RedPacketDetail {
  const { currency, postscript, group } = packet
  // The packet has its takers and shares at its own top level, so it serves as its own money.
  const sent = { ...packet, money: packet }
  return {
    ...toDetail(world, sent, me),
    postscript,
    groupId: group?.groupID,
    groupName: group?.name,
    [currency === 'V' ? 'vcoinRedPacketReceiveResults' : 'redPacketReceiveResults']: receivers(world, sent),
  }
}

/** Of a post that carries a packet. */
export function postPacketDetail(world: World, post: Post, me?: Gamer): RedPacketDetail {
  // The caller must make sure that the post has a packet.
  const { setting, redPacketId, ...money } = post.redPacket!
  const { type, quantity, receiveType } = setting
  // The full amount comes from dividing the setting again, because the shares in money are just
  // those still left.
  const amount = totalOf(sharesOf(Number(redPacketId), setting))
  const sent = { senderId: post.gamerId, sentAt: post.createdAt, type, amount, quantity: Number(quantity), money }
  return { ...toDetail(world, sent, me), receiveType, vcoinRedPacketReceiveResults: receivers(world, sent) }
}
