import type { Id } from '@/api/common'
import { http } from './http'
import { serverPath } from './link'
import { tellFailure } from './tellFailure'
import { view } from './viewUtil'

let blocking = false

/** Puts a gamer on the user's blacklist, and says so. Answers whether this call did it: one goes at a time. */
export async function blockGamer(gamerId: Id): Promise<boolean> {
  if (blocking) return false
  blocking = true
  try {
    await http.post(serverPath('gamer/addBlacklist', gamerId))
    void view.showToast('已拉黑,将不会看到此用户的内容~')
    return true
  } catch (error) {
    tellFailure(error)
    return false
  } finally {
    blocking = false
  }
}
