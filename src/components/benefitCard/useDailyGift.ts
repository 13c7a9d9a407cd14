import type { GiftbagReceipt } from '@/api/benefitCard'
import { useAction } from '@/composables/useAction'
import { http } from '@/utils/network/http'

/** Returns the function that receives today's gift bag of a benefit card, one request for each card at a time. */
export function useDailyGift(onReceived: (receipt: GiftbagReceipt, cardId: string) => void) {
  const action = useAction()
  return (cardId: string) =>
    action.run(
      () => http.post('/benefitCard/receiveTodayGift', { cardId }),
      ({ data }) => {
        if (data?.[0]) onReceived(data[0], cardId)
      },
      { key: cardId },
    )
}
