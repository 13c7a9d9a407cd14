import type { ChatMessage } from '@/api/chat'
import type { Quote } from '@/api/chatCards'
import { readRecord } from '@/utils/readRecord'
import { conform } from './conform'
import { abstractOf, showName } from './message'

const MAX_ABSTRACT_LENGTH = 200
const EMPTY: Quote = { messageID: '', messageSequence: 0, messageSender: '', messageAbstract: '', isRevoked: false }

export const toQuote = (quoted: ChatMessage): Quote => ({
  messageID: quoted.ID,
  messageSequence: quoted.sequence,
  messageSender: showName(quoted),
  messageAbstract: abstractOf(quoted).slice(0, MAX_ABSTRACT_LENGTH),
  isRevoked: quoted.isRevoked,
})

export const withQuote = (cloudCustomData: string | undefined, quoted: ChatMessage): string =>
  JSON.stringify({ ...readRecord(cloudCustomData), messageReply: toQuote(quoted) })

export function quoteOf({ cloudCustomData }: ChatMessage): Quote | undefined {
  const quote = conform(readRecord(cloudCustomData).messageReply, EMPTY)
  return quote.messageID ? quote : undefined
}
