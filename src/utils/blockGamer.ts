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

/** Adds a gamer to the user's blacklist. */
export async function blockGamer(gamerId: Id) {
  await http.post('/gamer/addBlacklist/:gamerId', { gamerId })
  bus.emit('gamer_blocked', gamerId)
  imUtil.deleteConversation(imUtil.conversationOf(gamerId), false)
}
