import { useTimeout } from '@vueuse/core'
import { computed, watchEffect } from 'vue'
import { bus } from '@/utils/bus'
import type { usePartner } from './usePartner'

const PATIENCE = 1000

/** By partner, whether their chat last had a card at its top. */
const knownCards = new Map<string, boolean>()
bus.on('session:end', () => knownCards.clear())

/**
 * Whether a card, offers or an order, stands above the messages of a one-to-one chat. The messages come from another
 * server and must not move when the card arrives. So a card that is expected has its place kept, and while this is
 * undefined, because nobody knows yet, the messages wait a moment.
 */
export function useTopCard(partner: ReturnType<typeof usePartner>, gamerId: string, isTrade: boolean) {
  const { c2cOrderList, offers, isTradeLoading, hasTradeFailed } = partner
  const expected = isTrade || knownCards.get(gamerId)
  const isLate = useTimeout(PATIENCE)
  const hasCard = computed(() => !!(c2cOrderList.value.length || offers.value.length))
  watchEffect(() => {
    if (!isTradeLoading.value && !hasTradeFailed.value) knownCards.set(gamerId, hasCard.value)
  })
  return computed(() => (isTradeLoading.value ? (expected ?? (isLate.value ? false : undefined)) : hasCard.value))
}
