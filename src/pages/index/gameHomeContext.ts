import type { InjectionKey } from 'vue'
import type { GiftbagReceipt } from '@/api/benefitCard'
import type { RealVideo } from '@/api/game'

/** Plays a video full screen. Provided to everything inside the game tab. */
export const seeVideo: InjectionKey<(video: RealVideo) => void> = Symbol('seeVideo')
/** Shows what a gift bag held. */
export const seceivePupop: InjectionKey<(receipt: GiftbagReceipt) => void> = Symbol('seceivePupop')
