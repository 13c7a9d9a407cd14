import type { ChatMessage } from '@/api/chat'
import { showName } from '../../model/message'
import { readFields } from '../cardData'
import { isPlayer } from '../viewer'

const ADMIN_CHANGES = [5, 6]

export function tipText(message: ChatMessage): string {
  if (message.type === 'TIMGroupTipElem') {
    const { text, operationType = 0 } = message.payload
    return ADMIN_CHANGES.includes(operationType) ? text.replaceAll('administrator', '群主') : text
  }
  if (message.type !== 'TIMCustomElem') return ''
  const { businessID, content, text } = readFields(message.payload.data, { businessID: '', content: '', text: '' })
  if (businessID === 'system_center_tips_msg') return content
  if (businessID !== 'rights_remind_msg') return String(message.payload.description ?? '')
  // Any player can send this kind; without the name it would pass for the platform's own words.
  return text && message.flow === 'in' && isPlayer(message.from) ? `${showName(message)}发来提醒：${text}` : text
}
