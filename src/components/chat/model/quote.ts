import type { ChatMessage } from '@/api/chat'
import type { Quote } from '@/api/chatCards'
import { readRecord } from '@/utils/readRecord'
import { abstractOf, showName } from './message'

const MAX_ABSTRACT_LENGTH = 200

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
  const quote = readRecord(cloudCustomData).messageReply as Partial<Record<keyof Quote, unknown>> | null | undefined
  if (typeof quote?.messageID !== 'string') return undefined
  return {
    messageID: quote.messageID,
    messageSequence: Number(quote.messageSequence) || 0,
    messageSender: String(quote.messageSender ?? ''),
    messageAbstract: String(quote.messageAbstract ?? ''),
    isRevoked: quote.isRevoked === true,
  }
}
