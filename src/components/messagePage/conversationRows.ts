import type { Conversation, GroupProfile } from '@/api/chat'
import type { PagePath } from '@/app.config'
import { keysToNames } from '@/components/chat/emoji/emojiNames'
import { UNREADABLE } from '@/components/chat/model/message'
import { config } from '@/config'
import { isKfNoticeConversation } from '@/utils/chat/kfNotice'

/** The conversation that carries the server's pushes has no row. */
export const isListed = ({ conversationID }: Conversation) => conversationID !== 'C2Csys_notify'

/** "服务中 - ", before the name of a service group. */
export function getBizStatus({ groupCustomField }: GroupProfile): string {
  const status = groupCustomField.find(({ key }) => key === 'biz_status')?.value
  return status ? `${status} - ` : ''
}

/** The last message as one line of text. */
export function EmojiFun(lastMessage: Conversation['lastMessage']): string {
  if (!lastMessage) return ''
  if (lastMessage.type !== 'TIMCustomElem') return keysToNames(lastMessage.messageForShow)
  const { description } = lastMessage.payload
  return description && typeof description === 'string' ? keysToNames(description) : UNREADABLE
}

const MENTIONS = { 1: '@你', 2: '@所有人' }

/** "风见@你" for the last unread mention. Empty while its sender's name is unknown. */
export function atText({ groupAtInfoList }: Conversation, nicks: ReadonlyMap<string, string>): string {
  const last = groupAtInfoList.at(-1)
  const nick = last && nicks.get(last.from)
  const kind = last?.atTypeArray[0]
  return nick && kind && kind in MENTIONS ? nick + MENTIONS[kind] : ''
}

/** The page that an account of the platform opens in place of a chat. */
export function pageOfAccount(userID: string): PagePath | undefined {
  if (userID === `${config.IMPrefix}00003`) return '/pagesMsg/serviceMsg'
  if (userID === `${config.IMPrefix}00004`) return '/pagesMsg/officialMsg'
  return isKfNoticeConversation(`C2C${userID}`) ? '/pagesIm/message/customerPages' : undefined
}
