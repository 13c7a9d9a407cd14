import { useEventListener, useTimeoutFn } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import { isOnTop, onShow, usePage } from '@shell/pages'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'
import { userStorage } from '@/utils/storage/userStorage'

const SESSION_KEY = 'customer-session-id'
const DEBOUNCE = 200

/** What the server knows of the partner of a one-to-one chat. In a group, `gamerId` is empty and nothing is requested. */
export function usePartner(gamerId: string) {
  const page = usePage()
  const session = useResource(() => http.get('/gamer/getImSessionGamerInfo', { gamerId }).then(requireData), {
    enabled: () => !!gamerId,
  })
  // A second request would drop the first answer, so that one comes first.
  const repeat = (): void => (session.state === 'loading' ? refresh.start() : void session.refresh())
  const refresh = useTimeoutFn(repeat, DEBOUNCE, { immediate: false })

  async function loadGamerSkuList() {
    const { data } = await http.get('/c2c/sku/gamerSkuList/:gamerId', { gamerId }).then(requireData)
    return { data: { recommends: data?.recommends ?? [], skus: data?.skus ?? [], games: data?.games ?? [] } }
  }
  /** What the partner sells. */
  const services = useResource(loadGamerSkuList, { enabled: () => !!gamerId })
  watch(
    () => session.data,
    (_info, before) => (before || services.state === 'failed') && services.refresh(),
  )

  const isCusetomer = computed(() => session.data?.accountType === 'kfproxy_for_user')
  const kfSessionId = computed(() => (isCusetomer.value && session.data?.kfSessionId) || '')
  /** The user has ended the customer-service session on this page. */
  const hasEndedSession = ref(false)

  // The sender puts the stored id into every message, so it belongs to the chat on top.
  function storeSessionId() {
    if (kfSessionId.value) userStorage.set(SESSION_KEY, kfSessionId.value)
    else userStorage.remove(SESSION_KEY)
  }
  watch(kfSessionId, () => isOnTop(page) && storeSessionId(), { immediate: true })
  onShow(storeSessionId)

  /** The last request failed: the open orders are unknown, or may be out of date. */
  const hasSessionFailed = computed(() => !!session.error && session.state !== 'gone')
  const retry = () => hasSessionFailed.value && void session.refresh()
  onShow(retry)
  useEventListener('online', retry)

  return {
    sessionInfo: computed(() => session.data),
    /** Requests the session information again; a burst of calls makes one request. */
    getImSessionGamerInfo: () => refresh.start(),
    services,
    /** The partner's services that the top of the chat offers. */
    offers: computed(() => (services.data?.recommends.length ? services.data.recommends : (services.data?.skus ?? []))),
    /** Of the open orders and what the partner sells. */
    isTradeLoading: computed(() => session.state === 'loading' || services.state === 'loading'),
    hasTradeFailed: computed(() => hasSessionFailed.value || services.state === 'failed'),
    myInfo: computed(() => session.data?.myInfo ?? { isSignQvp: false }),
    otherInfo: computed(() => session.data?.gamerInfo),
    gamerIdentity: computed(() => session.data?.gamerIdentity),
    c2cOrderList: computed(() => session.data?.orders ?? []),
    isCusetomer,
    kfSessionId,
    kfinfo: computed(() => (kfSessionId.value ? session.data?.kfInfo : undefined)),
    hasEndedSession,
    isCusetomerConversationComplete: computed(() => hasEndedSession.value || (isCusetomer.value && !kfSessionId.value)),
  }
}
