import { inject, type InjectionKey } from 'vue'
import type { Id } from '@/api/common'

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
