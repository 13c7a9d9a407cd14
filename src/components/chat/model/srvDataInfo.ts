import type { InjectionKey, Ref } from 'vue'
import type { StdsrvBizInfo } from '@/api/stdsrvGroup'

/** A service group's business information, for the cards in its messages. */
export const srvDataInfoKey: InjectionKey<Readonly<Ref<StdsrvBizInfo | undefined>>> = Symbol('srvDataInfo')
