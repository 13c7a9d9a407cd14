import type { GiftbagReceipt } from '@/api/benefitCard'
import { useAction } from '@/composables/useAction'
import { http } from '@/utils/network/http'

/**
 * Returns the function that receives today's gift bag of a benefit card, one request for each card at a time. The next
 * one waits for `onReceived`. `refresh` reads the cards again: a bag may have been received although no answer says so.
 */
export function useDailyGift(
  refresh: () => Promise<void>,
  onReceived: (receipt: GiftbagReceipt, cardId: string) => void | Promise<void>,
) {
  const action = useAction({ changes: refresh })
  return (cardId: string) =>
    action.run(
      () => http.post('/benefitCard/receiveTodayGift', { cardId }),
      ({ data }) => (data?.[0] ? onReceived(data[0], cardId) : refresh()),
      { key: cardId },
    )
}
