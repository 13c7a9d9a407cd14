import { usePage } from '@shell/pages'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The withdrawal that the page's `id` names. */
export function useWithdrawalRecord() {
  const { id = '' } = usePage().query
  return useResource(() => http.get('/withdraw/:id/detail', { id }), { enabled: () => Boolean(id) })
}
