import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import { usePage } from '@shell/pages'
import type { ChatMessage } from '@/api/chat'
import type { StdsrvBizInfo } from '@/api/stdsrvGroup'
import { readFields } from '@/components/chat/cards/cardData'
import { provideChat } from '@/components/chat/model/chat'
import { isBusinessID } from '@/components/chat/model/message'
import { srvDataInfoKey } from '@/components/chat/model/srvDataInfo'
import { useBusEvent } from '@/composables/useBusEvent'
import { bus } from '@/utils/bus'
import { useImChat } from '../conversation/useImChat'
import { conversationKind } from './conversationKind'
import { usePartner } from './usePartner'
import { useTopCard } from './useTopCard'

export interface ImChatPageQuery {
  conversationID?: string
  /** One-to-one: the service in the bottom card. Service group: the SKU to preselect when ordering. */
  skuId?: string
  couponId?: string
  /** One-to-one: opened for a trade. */
  isC2C?: string
  /** Service group: "start" and "finish" open their dialog. */
  type?: string
}

/** No push tells of the user's own moves: the chat and the order pages below learn of them from its cards. */
function announceCard(card: ChatMessage) {
  if (card.type !== 'TIMCustomElem') return
  const { orderId } = readFields(card.payload.data, { orderId: '' })
  if (orderId) bus.emit('c2c_order_changed', orderId)
}

function createChatPage() {
  const query: ImChatPageQuery = usePage().query
  const conversationID = query.conversationID ?? ''
  const kind = conversationKind(conversationID)
  if (!kind.isValid) console.warn('conversationID from options is invalid.')
  const chat = useImChat(conversationID)
  provideChat(chat)

  const partner = usePartner(kind.gamerId)
  useBusEvent('c2c_order_changed', partner.getImSessionGamerInfo)
  /** After a reconnect, the newest message of these kinds need not be the last one. */
  function onNewest(kinds: string[], listener: (message: ChatMessage) => void) {
    const newest = computed(() =>
      kind.gamerId ? chat.messages.findLast(message => isBusinessID(message, ...kinds)) : undefined,
    )
    watch(
      () => newest.value?.ID,
      () => newest.value && listener(newest.value),
    )
  }
  // Watched here, because an order's card may arrive before the one-to-one flows have loaded.
  onNewest(['c2c_srv_order', 'c2c_upload_proof'], announceCard)
  // This one may say that the consultation has ended.
  onNewest(['system_center_tips_msg'], partner.getImSessionGamerInfo)
  /** Filled by the service group. */
  const srvDataInfo = ref<StdsrvBizInfo>()
  provide(srvDataInfoKey, srvDataInfo)
  const isStdsrvGamer = computed(() => srvDataInfo.value?.groupMemberType === 'stdsrv_gamer')
  const hasC2cBottomBar = ref(false)

  return reactive({
    query,
    chat,
    ...kind,
    ...partner,
    hasTopCard: useTopCard(partner, kind.gamerId, !!query.isC2C),
    srvDataInfo,
    isStdsrvGamer,
    hasC2cBottomBar,
    /** Something floats over the end of the list. */
    msgListBottomPlaceholder: computed(() => hasC2cBottomBar.value || isStdsrvGamer.value || partner.isCusetomer.value),
    canWrite: computed(
      () =>
        kind.isValid &&
        !kind.isSystemMsg &&
        !partner.isCusetomerConversationComplete.value &&
        !srvDataInfo.value?.isMute,
    ),
  })
}

/** Who the chat is with, for the header, the composer and the flows that plug into the page. Don't destructure it. */
export type ImChatPage = ReturnType<typeof createChatPage>

const key: InjectionKey<ImChatPage> = Symbol('chatPage')

export function provideChatPage() {
  const chatPage = createChatPage()
  provide(key, chatPage)
  return chatPage
}

export function useChatPage(): ImChatPage {
  const chatPage = inject(key)
  if (!chatPage) throw new Error('useChatPage works inside the chat page only')
  return chatPage
}
