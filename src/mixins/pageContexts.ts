import { inject, type InjectionKey } from 'vue'
import type { Id } from '@/api/common'
import type { PostRecord, WendaStatus } from '@/api/post'

/** Coins won from a red packet, by a like or by a comment. */
export interface RedPacketWin {
  type: 'like' | 'reply'
  amount: number
  redPacketId: Id
}

/** What a page offers to everything on it. Asked anew at each use, so that it follows the page. */
export interface RootPageContext {
  openRewardTip?: (win: RedPacketWin) => void
}
export const rootContext: InjectionKey<() => RootPageContext> = Symbol('rootContext')
export const useRootPageContext = () => inject(rootContext, (): RootPageContext => ({}))

/** The home page's way to its questions. */
export const checkToQa: InjectionKey<() => void> = Symbol('checkToQa')

/** What a post's page tells its comment area. */
export interface PostPageContext {
  postId: string
  postType?: PostRecord['dataType']
  wendaStatus?: WendaStatus
  isSetBounty?: boolean
}
export const postContext: InjectionKey<() => PostPageContext> = Symbol('postContext')
export const usePostPageContext = () => inject(postContext)!
