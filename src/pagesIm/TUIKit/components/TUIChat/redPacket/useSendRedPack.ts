import { ref } from 'vue'
import type { RedPacketCurrency, RedPacketType } from '@/api/redPacket'
import type { Chat } from '@/components/chat/model/chat'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

declare module '@/components/chat/model/actions' {
  interface ChatActions {
    /** Leads to the page that sends a red packet of cash or coins into this chat. */
    sendRedPack: (kind: RedPacketCurrency) => void
  }
}

interface Options {
  /** The partner of a one-to-one chat. */
  gamerId: string
  isChatRoom: boolean
}

/** In a group the sender chooses the packet's type first: `redPopupShow` asks for it. */
export function useSendRedPack(chat: Chat, { gamerId, isChatRoom }: Options) {
  /** Undefined until it is first asked. */
  const redPopupShow = ref<boolean>()
  let currency: RedPacketCurrency = 'V'

  const openPage = (
    redPacketType: RedPacketType,
    target: { receiveType: string; gamerId?: string; imRoomId?: string },
  ) =>
    router.navigateTo(
      link(currency === 'V' ? '/pagesRedpack/VgiveRedpack' : '/pagesRedpack/giveRedpack', {
        ...target,
        redPacketType,
      }),
    )

  chat.handle('sendRedPack', kind => {
    currency = kind
    chat.inputToolbarDisplayType = 'none'
    if (chat.isGroup) redPopupShow.value = true
    else openPage('GR', { receiveType: 'CHAT', gamerId })
  })

  function goSendPack(redPacketType: RedPacketType) {
    redPopupShow.value = false
    openPage(redPacketType, { receiveType: isChatRoom ? 'CHATROOM' : 'GROUP', imRoomId: chat.groupID })
  }

  return { redPopupShow, goSendPack }
}
