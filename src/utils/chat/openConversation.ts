import { topPage } from '@shell/pages'
import { constants } from '@/config/constants'

/** The id of the conversation whose chat page is on top. Reactive. */
export function openConversation(): string | undefined {
  const page = topPage()
  return page && `/${page.route}` === constants.chatUrl ? page.query.conversationID : undefined
}

export const isGroupOpen = (groupId: string | undefined) => !!groupId && openConversation() === `GROUP${groupId}`
