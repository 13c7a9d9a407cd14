import type { ChatMessage } from '@/api/chat'
import { config } from '@/config'
import { readRecord } from '@/utils/readRecord'

/** A conversation with one of the accounts that tell a customer-service agent of news in their sessions. */
export const isKfNoticeConversation = (conversationID: string) => conversationID.startsWith(`C2C${config.IMPrefix}002`)

/** The session that such an account's message is about; empty for every other message. */
export function noticedSessionOf({ conversationID, flow, cloudCustomData }: ChatMessage): string {
  if (flow !== 'in' || !isKfNoticeConversation(conversationID)) return ''
  const { kfInfo } = readRecord(cloudCustomData) as { kfInfo?: { sessionId?: unknown } | null }
  return String(kfInfo?.sessionId ?? '')
}
