import { inject, type InjectionKey } from 'vue'
import type { Id } from '@/api/common'

/** Coins won from a red packet, by a like or by a comment. */
export interface RedPacketWin {
  type: 'like' | 'reply'
  amount: number
  redPacketId: Id
}

/** What a page provides to its descendants. Injected as a getter, so that it is always current. */
interface RootPageContext {
  openRewardTip?: (win: RedPacketWin) => void
}
export const rootContext: InjectionKey<() => RootPageContext> = Symbol('rootContext')
export const useRootPageContext = () => inject(rootContext, (): RootPageContext => ({}))

/** Switches the home page to its Q&A tab. */
export const checkToQa: InjectionKey<() => void> = Symbol('checkToQa')
