import { shallowRef, triggerRef } from 'vue'
import { timeControlCacheManager } from '@/utils/storage/timeControlCacheManager'
import { userStorage } from '@/utils/storage/userStorage'

/** Taken by the user, all shares taken, expired. */
export type RedPacketLocalStatus = 'isReceived' | 'isAlready' | 'isExpired'

const DAYS = 30
const keyOf = (redPacketId: string) => `redpacket_${userStorage.userId}_${redPacketId}`
const cache = shallowRef(timeControlCacheManager)

/** What this phone has learnt about a red packet. Reactive, so a card follows what the open-packet popup stores. */
export const redPacketStatus = {
  get: (redPacketId: string) => cache.value.get<{ status: string }>(keyOf(redPacketId))?.status,
  set(redPacketId: string, status: RedPacketLocalStatus) {
    cache.value.set(keyOf(redPacketId), { status }, DAYS)
    triggerRef(cache)
  },
}
