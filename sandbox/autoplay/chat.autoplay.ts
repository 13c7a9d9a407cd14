import type { Player, Turn } from '.'
import type { Message } from '../chat/rooms'
import { chatUser } from '../chat/users'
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

function answerTo({ content, room }: Message): string {
  if (content.type === 'TIMCustomElem' && !room.group) return '这个我很拿手，直接下单就行，我马上接～'
  const text = content.type === 'TIMTextElem' ? content.payload.text : ''
  return answers.find(([topic]) => topic.test(text))?.[1] ?? smallTalk[room.messages.length % smallTalk.length]!
}

/** A seller answers the last thing that a person said, in their own chat or in a service group. */
const player: Player = ({ world }) => {
  const { chat, clock } = world
  const waiting = new Map<Message['room'], { message: Message; since: number }>()
  chat.listen(message => {
    const { room } = message
    if (!room.group || room.group.groupID.includes('_stdsrv_')) waiting.set(room, { message, since: clock.now() })
  })

  return function* (): Iterable<Turn> {
    for (const [room, { message, since }] of waiting) {
      const members = [...world.gamers.values()].filter(({ gamerId }) => room.memberships.has(chatUser(gamerId)))
      const sender = members.find(({ gamerId }) => chatUser(gamerId) === message.from)
      const seller = members.find(member => member !== sender && member.identity)
      if (!sender || !seller || room.group?.isMuted || since + MINUTE < clock.now()) {
        waiting.delete(room)
        continue
      }
      const from = seller.gamerId
      const address = room.group ? { from, groupID: room.group.groupID } : { from, to: sender.gamerId }
      yield {
        gamerId: from,
        since,
        delay: DELAY,
        play() {
          waiting.delete(room)
          chat.sendText(address, answerTo(message))
        },
      }
    }
  }
}

export default player
