import { addresseeOf } from '@/components/chat/model/addresseeOf'
import { config } from '@/config'

/** What a conversation id says about its chat. */
export function conversationKind(conversationID: string) {
  const isPrivate = conversationID.startsWith('C2C')
  const { conversationType, to } = addresseeOf(conversationID)
  const isGroup = conversationType === 'GROUP'
  const prefix = conversationID.includes(config.IMPrefix) ? config.IMPrefix : 'VELT'
  const gamerId = (isPrivate && conversationID.split(prefix)[1]) || ''
  const isStdsrvConversation = isGroup && conversationID.includes('_stdsrv_')
  return {
    isValid: isPrivate || isGroup,
    conversType: isPrivate ? 'PRIVATE' : '',
    /** The partner of a one-to-one chat. */
    gamerId,
    /** An official account, which only sends. */
    isSystemMsg: gamerId.startsWith('0000'),
    isStdsrvConversation,
    stdGroupId: isStdsrvConversation ? to : '',
  }
}
