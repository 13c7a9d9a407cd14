import type { Quote } from '../../src/api/chatCards'
import { isVisible, preview, type Message } from './rooms'

const MAX_LENGTH = 200

const customData = ({ cloudCustomData }: Message) =>
  (cloudCustomData.includes('"messageReply"') ? JSON.parse(cloudCustomData) : {}) as { messageReply?: Partial<Quote> }

/** What a message says that it quotes. */
export const quoteIn = (message: Message) => customData(message).messageReply

/**
 * The custom data of a message that quotes another, with what that one really says to this reader. Without a quote, it
 * stays as it was sent.
 */
export function withTrueQuote(
  message: Message,
  userID: string,
  find: (messageID: string) => Message | undefined,
  nameOf: (message: Message) => string,
): string {
  const { messageReply, ...others } = customData(message)
  if (!messageReply) return message.cloudCustomData
  const quoted = find(messageReply.messageID ?? '')
  if (!quoted || quoted.room !== message.room || !isVisible(quoted, userID)) return JSON.stringify(others)
  const quote: Quote = {
    messageID: quoted.ID,
    messageSequence: quoted.sequence,
    messageSender: nameOf(quoted),
    messageAbstract: quoted.isRevoked ? '' : preview(quoted.content).slice(0, MAX_LENGTH),
    isRevoked: quoted.isRevoked,
  }
  return JSON.stringify({ ...others, messageReply: quote })
}
