import type { CurrencyBalance } from '@/api/wallet'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The coin and income accounts. A response without the income account leaves its last known figures in place. */
export function useCurrencyBalance() {
  let last: CurrencyBalance | undefined
  return useResource<CurrencyBalance>(
    async () => {
      const { data } = await http.get('/vcoin/getMyCurrencyBalance')
      return { data: data ? { ...data, vgoldBalance: data.vgoldBalance ?? last?.vgoldBalance ?? null } : last }
    },
    { onLoaded: data => (last = data) },
  )
}
