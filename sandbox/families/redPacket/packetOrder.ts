/*
 * Turns a sender's request into a PacketOrder, or refuses it with a message. orderOf checks the
 * money first, then targetOf settles the destination, and mustReach finally asks whether the
 * packet can arrive there. mustReach is exported so that the same question can be asked again for
 * a finished order.
 */
import type { RedPacketCurrency, RedPacketSendBody } from '../../../src/api/redPacket'
import { chatUser } from '../../chat/users'
import type { Input } from '../../input'
import { limitedText } from '../../limits'
import { formatCents, mustBeAmount, toCents } from '../../market/money'
import { Refusal } from '../../reply'
import type { Gamer, World } from '../../world'
import type { PacketOrder } from './redPackets.area'

/**
 * most is in whole units and goes through toCents before it is compared; smallest is a step in
 * cents. For V, 1.20 is 120 cents and passes, while 1.25 leaves 125 % 10 = 5 and is refused.
 */
const rules = {
  V: { most: 5000, smallest: 10, fault: '只允许一位小数' },
  CASH: { most: 400, smallest: 1, fault: '请输入正确金额' },
}

const NO_MEMBER = '仅群成员可以发红包'

function refuse(message: string): never {
  throw new Refusal('param.error', message)
}

/** Where the packet goes, and the one who may take it if it isn't for everybody. */
function targetOf({ chat, gamers }: World, me: Gamer, input: Input<RedPacketSendBody>, isPersonal: boolean) {
  const receiveType = input.oneOf('receiveType', ['CHAT', 'GROUP', 'CHATROOM'])
  // A personal packet goes to a CHAT, and no other type may.
  if (isPersonal !== (receiveType === 'CHAT')) refuse('红包类型不正确')
  const isExclusive = input.text('redPacketType') === 'ZS'
  if (isExclusive && receiveType === 'CHATROOM') refuse('聊天室不支持专属红包')

  // Exactly one known gamer other than the sender must be named. For the other types, submitted
  // receivers are ignored.
  const [receiverId = '', ...more] = isPersonal || isExclusive ? input.list('receiveGamerIds') : []
  if ((isPersonal || isExclusive) && (more.length || !gamers.has(receiverId) || receiverId === me.gamerId))
    refuse('请指定成员')
  if (isPersonal) return { receiverId }

  const groupID = input.must('imRoomId')
  if (!chat.isMember(groupID, chatUser(me.gamerId))) refuse(NO_MEMBER)
  return { group: { groupID, name: chat.group(groupID).group!.name }, receiverId: receiverId || undefined }
}

/**
 * Refuses a packet that can't reach its chat, also if that has changed before it was paid for. A text is only held back;
 * a packet would also hold its money, for nobody to take.
 */
export function mustReach({ chat, closedAccounts }: World, { senderId, receiverId = '', group }: PacketOrder) {
  const sender = chatUser(senderId)
  const receiver = chatUser(receiverId)
  const isGone = closedAccounts.has(receiverId)
  // Without a group this is a personal packet, so the checks on membership and muting below don't
  // apply.
  if (!group) {
    if (isGone || chat.isHeldBack(chat.room(sender, `C2C${receiver}`), sender)) refuse('暂时无法给TA发红包')
    return
  }
  if (!chat.isMember(group.groupID, sender)) refuse(NO_MEMBER)
  if (chat.group(group.groupID).group!.isMuted) refuse('群聊已禁言')
  if (receiverId && (isGone || !chat.isMember(group.groupID, receiver))) refuse('该成员已不在群内')
}

/** Reads what a sender asks for; refuses what doesn't add up. */
export function orderOf(
  world: World,
  me: Gamer,
  input: Input<RedPacketSendBody>,
  currency: RedPacketCurrency,
): PacketOrder {
  const type = input.oneOf('redPacketType', ['GR', 'PT', 'SQ', 'ZS'])
  const { most, smallest, fault } = rules[currency]
  const amount = mustBeAmount(input.number('amount'), fault)
  if (amount % smallest) refuse(fault)
  if (amount > toCents(most)) refuse(`红包金额最高${most}`)

  const isForMany = type === 'PT' || type === 'SQ'
  // From 1 to 999, without leading zeros. Personal and exclusive packets count as one, whatever
  // was submitted.
  if (isForMany && !/^[1-9]\d{0,2}$/.test(input.text('quantity'))) refuse('请输入正确个数')
  const quantity = isForMany ? Number(input.text('quantity')) : 1
  // Each lucky share needs at least one cent, so 3 cents can't be split into 5.
  if (type === 'SQ' && amount < quantity) refuse(`单个红包不能少于${formatCents(1)}`)
  // Both figures come from the sender and must agree: 50 cents times 4 has to be 200.
  if (type === 'PT' && mustBeAmount(input.number('unitAmount'), fault) * quantity !== amount) refuse('红包金额不正确')

  const order: PacketOrder = {
    currency,
    type,
    senderId: me.gamerId,
    postscript: limitedText(input.must('postscript'), 30),
    amount,
    quantity,
    ...targetOf(world, me, input, type === 'GR'),
  }
  mustReach(world, order)
  return order
}
