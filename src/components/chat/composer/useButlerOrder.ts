import { computed } from 'vue'
import type { Id } from '@/api/common'
import { useResource } from '@/composables/useResource'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import type { Chat } from '../model/chat'

/**
 * A service butler writes orders for the player in the chat; `playerId` is undefined where there is none. Whether the
 * user is such a butler is requested whenever the panel opens.
 */
export function useButlerOrder(chat: Chat, playerId: () => Id | undefined) {
  const identity = useResource(() => http.post('/gamerCenter/getGamerIdentityInfo', { isServiceHousekeeper: true }), {
    enabled: () => chat.inputToolbarDisplayType !== 'none',
  })
  const isButler = computed(() => !identity.error && !!identity.data?.isServiceHousekeeper)

  function goCreateOrder() {
    chat.inputToolbarDisplayType = 'none'
    router.navigateTo(link('/pagesOrder/createButlerOrder', { buyGamerId: playerId() }))
  }

  return { canCreateOrder: computed(() => isButler.value && !!playerId()), goCreateOrder }
}
