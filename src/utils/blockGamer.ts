import type { Id } from '@/api/common'
import { http } from './network/http'
import { view } from './ui/viewUtil'

export const BLOCKED = '已拉黑,将不会看到此用户的内容~'

/** Adds a gamer to the user's blacklist and shows a toast. */
export async function blockGamer(gamerId: Id) {
  await http.post('/gamer/addBlacklist/:gamerId', { gamerId })
  void view.showToast(BLOCKED)
}
