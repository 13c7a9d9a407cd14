import { usePage } from '@shell/pages'
import { useResource } from '@/composables/useResource'

/** The record that the page's `id` names. */
export function useRecord<Data>(fetch: (id: string) => Promise<{ data?: Data | null }>) {
  const { id = '' } = usePage().query
  return useResource(() => fetch(id))
}
