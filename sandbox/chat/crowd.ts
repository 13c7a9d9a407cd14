import { combinedText } from '../world/community/combine'
import { people } from '../world/people'
import { picture } from '../world/random'
import type { Chat } from './index'
import { chatUser } from './users'

/** Adds groups to the first player's list, to see how a long one behaves. */
export function addConversations(chat: Chat, count: number) {
  const [me, ...others] = people.map(({ gamerId }) => chatUser(gamerId))
  for (let i = 0; i < count; i++) {
    const other = others[i % others.length]!
    const room = chat.createGroup({
      groupID: `crowd${i + 1}`,
      name: `开黑${i + 1}队`,
      avatar: picture('logo', i, 200, 200),
      members: { [me!]: { messageRemindType: i % 7 ? 'AcceptAndNotify' : 'AcceptNotNotify' }, [other]: {} },
    })
    const { text } = combinedText(i)
    chat.post(room, other, { type: 'TIMTextElem', payload: { text } }, { time: chat.now() - (i + 1) * 3000 })
    if (i % 5) chat.clearUnread(room)
  }
}
