import type { Id } from '@/api/common'
import { mixin_emitPostFollow } from '@/mixins/postEvents'
import { http } from './network/http'
import { view } from './ui/viewUtil'

/** Follows or unfollows a gamer and notifies every open page, without a toast. */
export async function setFollow(gamerId: Id, isFollow: boolean) {
  await http.post(isFollow ? '/relation/followGamer' : '/relation/unfollowGamer', { gamerTargetId: gamerId })
  mixin_emitPostFollow(gamerId, isFollow)
}

export async function followGamer(gamerId: Id, title = '关注成功') {
  await setFollow(gamerId, true)
  void view.showToast({ title, position: 'bottom' })
}

export async function unfollowGamer(gamerId: Id) {
  await setFollow(gamerId, false)
  void view.showToast({ title: '取关成功', position: 'bottom' })
}
