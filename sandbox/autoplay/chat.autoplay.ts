import type { Player, Turn } from '.'
import type { Message } from '../chat/rooms'
import { chatUser, gamerIdOf } from '../chat/users'
import { MINUTE, SECOND } from '../clock'

const DELAY = 2 * SECOND

const answers: [topic: RegExp, answer: string][] = [
  [/退款|退钱|取消/, '不好意思没让你满意，在订单里申请就行，我看到马上处理。'],
  [/多少|价格|便宜|优惠|几币/, '价格就是服务卡片上写的，有券的话下单时会自动帮你选上～'],
  [/几点|时间|什么时候|今晚|现在|有空/, '现在就有空，你准备好了随时开始。'],
  [/段位|上分|排位|带我|能带/, '没问题，告诉我你的段位和常用位置，我来配合你。'],
  [/谢|辛苦|再见|拜拜/, '不客气，玩得开心！下次再一起～'],
  [/在吗|在不在|你好|您好|哈喽|\b(hi|hello)\b/i, '在的～想玩什么，直接跟我说就好。'],
]
const smallTalk = ['收到～', '好的，没问题！', '明白，交给我吧。', '可以的，听你的。']

const AGENT_ANSWER = '好的，已为你记录。下单、替换vez、取消和申诉都可以在群里直接操作，我会跟进处理。'
const SUPPORT_ANSWER = '你好，这里是在线客服。问题已经记下了，我们核实后会尽快答复你。'

function answerTo({ content, room }: Message): string {
  if (content.type === 'TIMCustomElem' && !room.group) return '这个我很拿手，直接下单就行，我马上接～'
  const text = content.type === 'TIMTextElem' ? content.payload.text : ''
  return answers.find(([topic]) => topic.test(text))?.[1] ?? smallTalk[room.messages.length % smallTalk.length]!
}

/** Answers the last thing that a person said to a seller or to customer service, or a buyer in a service group. */
const player: Player = ({ world }) => {
  const { chat, clock, gamers, stdsrv } = world
  const waiting = new Map<Message['room'], { message: Message; since: number }>()
  chat.listen(message => {
    const { room } = message
    const group = stdsrv.groups.get(message.to)
    if (!room.group || (group && message.from === chatUser(group.buyerId)))
      waiting.set(room, { message, since: clock.now() })
  })

  return function* (): Iterable<Turn> {
    for (const [room, { message, since }] of waiting) {
      const members = [...room.memberships.keys()].flatMap(userID => gamers.get(gamerIdOf(userID)) ?? [])
      const sender = members.find(({ gamerId }) => chatUser(gamerId) === message.from)
      // In a group it is whoever came last: the gamer, or an agent who was called.
      const other = members.findLast(
        member => member !== sender && (room.group || member.identity || member.isOfficial),
      )
      if (!sender || !other || room.group?.isMuted || since + MINUTE < clock.now()) {
        waiting.delete(room)
        continue
      }
      const from = other.gamerId
      const address = room.group ? { from, groupID: room.group.groupID } : { from, to: sender.gamerId }
      yield {
        gamerId: from,
        since,
        delay: DELAY,
        play() {
          waiting.delete(room)
          for (const earlier of room.messages) chat.markRead(earlier, chatUser(from))
          const officialAnswer = room.group ? AGENT_ANSWER : SUPPORT_ANSWER
          chat.sendText(address, other.isOfficial ? officialAnswer : answerTo(message))
        },
      }
    }
  }
}

export default player
