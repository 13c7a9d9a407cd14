import type { Chat } from '@/components/chat/model/chat'
import { router } from '@/utils/navigation/routerUtil'

type GroupPacketType = 'PT' | 'SQ' | 'ZS'

declare module '@/components/chat/model/actions' {
  interface ChatActions {
    /** Leads to the page that sends a red packet of cash or coins into this chat. */
    sendRedPack: (kind: 'CASH' | 'V') => void
    /** Lets the user choose the type of a group's red packet. */
    chooseRedPacketType: (goSendPack: (redPacketType: GroupPacketType) => void) => void
  }
}

/** `gamerId` is the partner of a one-to-one chat. */
export function useSendRedPack(chat: Chat, gamerId: string) {
  chat.handle('sendRedPack', kind => {
    const path = kind === 'V' ? '/pagesRedpack/VgiveRedpack' : '/pagesRedpack/giveRedpack'
    if (!chat.isGroup) return router.navigateToWithParams(path, { receiveType: 'CHAT', redPacketType: 'GR', gamerId })
    chat.inputToolbarDisplayType = 'none'
    chat.act('chooseRedPacketType', redPacketType =>
      router.navigateToWithParams(path, { receiveType: 'GROUP', imRoomId: chat.groupID, redPacketType }),
    )
  })
}
