import type { GiftbagReceipt } from '@/api/benefitCard'
import { useAction } from '@/composables/useAction'
import { http } from '@/utils/network/http'

/**
 * Returns the function that receives today's gift bag of a benefit card, one request for each card at a time. The next
 * one waits for `onReceived`.
 */
export function useDailyGift(onReceived: (receipt: GiftbagReceipt, cardId: string) => void | Promise<void>) {
  const action = useAction()
  return (cardId: string) =>
    action.run(
      () => http.post('/benefitCard/receiveTodayGift', { cardId }),
      async ({ data }) => {
        if (data?.[0]) await onReceived(data[0], cardId)
      },
      { key: cardId },
    )
}
