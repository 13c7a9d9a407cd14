import { computed } from 'vue'
import { useResource } from '@/composables/useResource'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { useChatPage } from '../page/chatPage'

/** A butler writes orders for the partner. Whether the user is one is requested whenever the panel opens. */
export function useButlerOrder() {
  const page = useChatPage()
  const { chat } = page
  const identity = useResource(() => http.post('/gamerCenter/getGamerIdentityInfo', { isServiceHousekeeper: true }), {
    enabled: () => chat.inputToolbarDisplayType !== 'none',
  })
  const isButler = computed(() => !identity.error && !!identity.data?.isServiceHousekeeper)

  function goCreateOrder() {
    chat.inputToolbarDisplayType = 'none'
    router.navigateTo(link('/pagesOrder/createButlerOrder', { buyGamerId: page.gamerId }))
  }

  return {
    canCreateOrder: computed(() => isButler.value && page.conversType === 'PRIVATE' && !page.isCusetomer),
    goCreateOrder,
  }
}
