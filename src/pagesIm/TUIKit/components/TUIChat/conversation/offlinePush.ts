import type { ChatUser, ImOfflinePushInfo, MessageContent } from '@/api/chat'
import { keysToNames } from '@/components/chat/emoji/emojiNames'
import { addresseeOf } from '@/components/chat/model/addresseeOf'

const androidInfo = {
  VIVOCategory: 'IM',
  HuaWeiCategory: 'IM',
  HuaWeiImportance: 'NORMAL',
  HuaWeiChannelID: 'im',
  HonorImportance: 'NORMAL',
  MeiZuNoticeMsgType: 0,
  OPPOCategory: 'IM',
  OPPONotifyLevel: 16,
}

/** What a phone with the app closed shows of a message, and which chat a tap on it opens. */
export function buildOfflinePushInfo(conversationID: string, content: MessageContent, me: ChatUser): ImOfflinePushInfo {
  const { conversationType, to } = addresseeOf(conversationID)
  const isGroup = conversationType === 'GROUP'
  const entity = {
    conversationID,
    sender: isGroup ? to : me.userID,
    nickName: me.nick,
    chatType: isGroup ? 2 : 1,
    version: 1,
    action: 1,
  }
  return {
    androidInfo,
    apnsInfo: { sound: '01.caf' },
    extension: JSON.stringify({ entity, type: 'im_msg' }),
    ...(content.type === 'TIMTextElem' && { description: keysToNames(content.payload.text) }),
  }
}
