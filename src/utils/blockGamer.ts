import type { Id } from '@/api/common'
import { bus } from './bus'
import { imUtil } from './chat/imUtil'
import { http } from './network/http'

declare module './bus' {
  interface BusEvents {
    /** The user sees nothing of this gamer any more. */
    gamer_blocked: (gamerId: Id) => void
  }
}

export const BLOCKED = '已拉黑,将不会看到此用户的内容~'

/** Adds a gamer to the user's blacklist. The conversation leaves the list, unless the two have an order to talk about. */
export async function blockGamer(gamerId: Id) {
  const { data: areTrading } = await http.post('/gamer/addBlacklist/:gamerId', { gamerId })
  bus.emit('gamer_blocked', gamerId)
  if (areTrading === false) imUtil.deleteConversation(imUtil.conversationOf(gamerId), false)
}
