import type { Addressee } from '@shell/chat/service'

/** A conversation's id is its type followed by the id of the group or of the partner's chat user. */
export function addresseeOf(conversationID: string): Pick<Addressee, 'conversationType' | 'to'> {
  const conversationType = conversationID.startsWith('GROUP') ? 'GROUP' : 'C2C'
  return { conversationType, to: conversationID.slice(conversationType.length) }
}
