import type { Id } from '@/api/common'
import { http } from './network/http'
import { serverPath } from './navigation/link'
import { tellFailure } from './network/tellFailure'
import { view } from './ui/viewUtil'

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
