import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import { usePage } from '@shell/pages'
import type { ChatMessage } from '@/api/chat'
import type { StdsrvBizInfo } from '@/api/stdsrvGroup'
import { provideChat } from '@/components/chat/model/chat'
import { isBusinessID } from '@/components/chat/model/message'
import { srvDataInfoKey } from '@/components/chat/model/srvDataInfo'
import { bus } from '@/utils/bus'
import { readRecord } from '@/utils/readRecord'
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

const isOrderCard = (message: ChatMessage) => isBusinessID(message, 'c2c_srv_order', 'c2c_upload_proof')

/** No push tells of the user's own moves, so the order pages below learn of them from the chat's cards. */
function announceCard(card: ChatMessage) {
  const orderId = card.type === 'TIMCustomElem' && readRecord(card.payload.data).orderId
  if (typeof orderId === 'string') bus.emit('c2c_order_changed', orderId)
}

function createChatPage() {
  const query: ImChatPageQuery = usePage().query
  const conversationID = query.conversationID ?? ''
  const kind = conversationKind(conversationID)
  if (!kind.isValid) console.warn('conversationID from options is invalid.')
  const chat = useImChat(conversationID)
  provideChat(chat)

  const partner = usePartner(kind.gamerId)
  // A new order card means that the open orders may have changed. After a reconnect it need not be the last message.
  // Watched here, because the card may arrive before the one-to-one flows have loaded.
  const newestCard = computed(() => (kind.gamerId ? chat.messages.findLast(isOrderCard) : undefined))
  watch(
    () => newestCard.value?.ID,
    () => {
      if (!newestCard.value) return
      void partner.getImSessionGamerInfo()
      announceCard(newestCard.value)
    },
  )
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
