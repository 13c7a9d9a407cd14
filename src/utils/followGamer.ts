import type { Id } from '@/api/common'
import { mixin_emitPostFollow } from '@/mixins/postEvents'
import { http } from './network/http'
import { view } from './ui/viewUtil'

/** Follows a gamer, shows a toast and notifies every open list of posts. */
export async function followGamer(gamerId: Id, title = '关注成功') {
  await http.post('/relation/followGamer', { gamerTargetId: gamerId })
  void view.showToast({ title, position: 'bottom' })
  mixin_emitPostFollow(gamerId, true)
}

/** The reverse of `followGamer`. */
export async function unfollowGamer(gamerId: Id) {
  await http.post('/relation/unfollowGamer', { gamerTargetId: gamerId })
  void view.showToast({ title: '取关成功', position: 'bottom' })
  mixin_emitPostFollow(gamerId, false)
}
