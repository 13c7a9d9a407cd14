import { useEventListener } from '@vueuse/core'
import { computed, onWatcherCleanup, reactive, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import type { Conversation } from '@/api/chat'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { useAppStore } from '@/store'
import { loggedInSoon } from '@/utils/chat/imLogin'
import { imUtil } from '@/utils/chat/imUtil'
import { http } from '@/utils/network/http'
import { atText, isListed } from './conversationRows'

/** The logged-in gamer's conversations, live while the page is in view. */
export function useConversations(gamerId: Readonly<Ref<string | undefined>>) {
  const isShown = useIsShown()
  const isActive = () => isShown.value && !!gamerId.value

  /** Undefined until a list has arrived. Every change replaces it whole. */
  const msgList = shallowRef<Conversation[]>()
  const hasFailed = ref(false)
  /** The names of those who mentioned the user, by chat user id. */
  const nicks = shallowReactive(new Map<string, string>())
  /** Goes up with whatever makes a pending response stale. */
  let version = 0

  function show(list: Conversation[]) {
    msgList.value = list.filter(isListed)
    hasFailed.value = false
    const senders = new Set(list.flatMap(({ groupAtInfoList }) => groupAtInfoList.at(-1)?.from ?? []))
    const unknown = [...senders].filter(userID => !nicks.has(userID))
    if (unknown.length)
      imUtil.getUserProfile(unknown, users => users.forEach(user => nicks.set(user.userID, user.nick)))
  }

  function onChange({ data }: { data: Conversation[] }) {
    version++
    show(data)
  }

  async function load() {
    const own = ++version
    hasFailed.value = false
    const isConnected = await loggedInSoon().then(Boolean, () => false)
    if (own !== version) return
    if (!isConnected) return void (hasFailed.value = true)
    imUtil.registerConversationListListener(onChange)
    imUtil.getConversationList(reply => {
      if (own !== version) return
      if (reply.code === 0) show(reply.data.conversationList)
      else hasFailed.value = true
    })
  }

  watch(gamerId, () => {
    msgList.value = undefined
    nicks.clear()
  })
  watch(
    [isActive, gamerId],
    ([active]) => {
      if (!active) return
      void load()
      void useAppStore().getRedNum({ showToast: false })
      onWatcherCleanup(() => {
        version++
        imUtil.removeConversationListListener(onChange)
      })
    },
    { immediate: true },
  )
  useEventListener('online', () => isActive() && hasFailed.value && load())

  const partners = useResource(() => http.get('/c2c/order/getOpponentIdFromUnFinishedOrders'), {
    key: () => gamerId.value,
    enabled: isActive,
  })
  const partnerChats = computed(() => new Set(partners.data?.map(id => imUtil.conversationOf(id))))

  return reactive({
    msgList,
    hasFailed,
    load,
    hasAtText: (conversation: Conversation) => atText(conversation, nicks),
    /** The user has an unfinished C2C order with this conversation's partner. */
    isC2cOrder: (conversationID: string) => partnerChats.value.has(conversationID),
  })
}
export type Conversations = ReturnType<typeof useConversations>
