import type { ChatMessage } from '@/api/chat'

/** What a service group tells its members with every change of its order; undefined for any other message. */
export function updateMarkOf(message: ChatMessage) {
  if (message.type !== 'TIMGroupTipElem') return undefined
  return message.payload.newGroupProfile?.groupCustomField?.find(({ key }) => key === 'biz_lastupdate')?.value
}
