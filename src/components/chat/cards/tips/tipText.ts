import type { MessageContent } from '@/api/chat'
import { readFields } from '../cardData'

const ADMIN_CHANGES = [5, 6]

export function tipText(message: MessageContent): string {
  if (message.type === 'TIMGroupTipElem') {
    const { text, operationType = 0 } = message.payload
    return ADMIN_CHANGES.includes(operationType) ? text.replaceAll('administrator', '群主') : text
  }
  if (message.type !== 'TIMCustomElem') return ''
  const { businessID, content, text } = readFields(message.payload.data, { businessID: '', content: '', text: '' })
  if (businessID === 'system_center_tips_msg') return content
  return businessID === 'rights_remind_msg' ? text : String(message.payload.description ?? '')
}
