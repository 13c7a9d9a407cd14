import type { ChatMessage } from '@/api/chat'

/** Messages that are still being sent stay at the end. */
const placeOf = ({ status, sequence }: ChatMessage) => (status === 'unSend' ? Number.MAX_SAFE_INTEGER : sequence)

/** Copies of a message can arrive out of order; neither delivery nor withdrawal is ever undone. */
const isStale = (copy: ChatMessage, known: ChatMessage) =>
  (known.status === 'success' && copy.status !== 'success') || (known.isRevoked && !copy.isRevoked)

/** The list with `incoming` added or replaced: each message once, in the server's order. */
export function mergeMessages(list: readonly ChatMessage[], incoming: readonly ChatMessage[]): ChatMessage[] {
  const byID = new Map(list.map(message => [message.ID, message]))
  for (const message of incoming) {
    const known = byID.get(message.ID)
    if (known && isStale(message, known)) continue
    // A message that is sent again queues up behind the others.
    if (known?.status === 'fail' && message.status === 'unSend') byID.delete(message.ID)
    byID.set(message.ID, message)
  }
  const merged = [...byID.values()]
  // A failed message keeps the place where it failed.
  const newest = merged.reduce((last, { sequence }) => Math.max(last, sequence), 0)
  return merged
    .map(message =>
      message.status === 'fail' && !message.sequence && newest ? { ...message, sequence: newest } : message,
    )
    .sort((a, b) => placeOf(a) - placeOf(b))
}
