import { expect, test, vi } from 'vitest'
import { inScope } from '../../../../../../tests/inScope'
import { createChat } from '@/components/chat/model/chat'
import { router } from '@/utils/navigation/routerUtil'
import { useSendRedPack } from './useSendRedPack'

test.each([
  ['C2CZAVADIZA7', 'CASH', 'giveRedpack?receiveType=CHAT&redPacketType=GR&gamerId=7'],
  ['GROUP@a#1', 'V', 'VgiveRedpack?receiveType=GROUP&imRoomId=%40a%231&redPacketType=SQ'],
] as const)('a red packet in %s', async (conversationID, kind, url) => {
  const navigateTo = vi.spyOn(router, 'navigateTo').mockImplementation(() => {})
  const chat = createChat(conversationID, { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn() })
  await inScope(() => {
    useSendRedPack(chat, '7')
    chat.handle('chooseRedPacketType', goSendPack => goSendPack('SQ'))
  })
  chat.act('sendRedPack', kind)
  expect(navigateTo).toHaveBeenLastCalledWith(`/pagesRedpack/${url}`)
})
