import { expect, test, vi } from 'vitest'
import { inScope } from '../../../../../../tests/inScope'
import { createChat } from '@/components/chat/model/chat'
import { router } from '@/utils/navigation/routerUtil'
import { useSendRedPack } from './useSendRedPack'

test.each([
  ['C2CZAVADIZA7', false, 'CASH', 'giveRedpack?receiveType=CHAT&gamerId=7&redPacketType=GR'],
  ['GROUP@a#1', false, 'V', 'VgiveRedpack?receiveType=GROUP&imRoomId=%40a%231&redPacketType=SQ'],
  ['GROUP@a#1', true, 'CASH', 'giveRedpack?receiveType=CHATROOM&imRoomId=%40a%231&redPacketType=SQ'],
] as const)('a red packet in %s (chat room: %s)', async (conversationID, isChatRoom, kind, url) => {
  const navigateTo = vi.spyOn(router, 'navigateTo').mockImplementation(() => {})
  const chat = createChat(conversationID, { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn() })
  const { result } = await inScope(() => useSendRedPack(chat, { gamerId: '7', isChatRoom }))
  chat.act('sendRedPack', kind)
  if (result.redPopupShow.value) result.goSendPack('SQ')
  expect(navigateTo).toHaveBeenLastCalledWith(`/pagesRedpack/${url}`)
  expect(result.redPopupShow.value).toBeFalsy()
})
