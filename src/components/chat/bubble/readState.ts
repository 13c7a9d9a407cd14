import type { ChatMessage } from '@/api/chat'

/** In a group, "never" is a message that nobody else could read. */
type ReadState =
  | { state: 'Read' | 'Unread' | 'NotShow' | 'AllRead' }
  | { state: 'Unread' | 'PartiallyRead'; mark: 'never' | '' | number }

export function readStateOf(message: ChatMessage): ReadState {
  const { type, flow, status, hasRiskContent, conversationType, needReadReceipt, readReceiptInfo } = message
  if (flow !== 'out' || status !== 'success' || hasRiskContent || type === 'TIMCustomElem') return { state: 'NotShow' }
  if (conversationType === 'C2C')
    return { state: (needReadReceipt ? readReceiptInfo : message).isPeerRead ? 'Read' : 'Unread' }
  if (!needReadReceipt) return { state: 'NotShow' }
  const { readCount, unreadCount } = readReceiptInfo
  if (!readCount) return { state: 'Unread', mark: unreadCount ? '' : 'never' }
  return unreadCount ? { state: 'PartiallyRead', mark: readCount } : { state: 'AllRead' }
}
