import { DOMWrapper, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createChat } from '@/components/chat/model/chat'
import { router } from '@/utils/navigation/routerUtil'
import { openPage } from '../../../../../../tests/inPage'
import { useChatPage } from '../page/chatPage'
import RedPacketFlow from './RedPacketFlow.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('../page/chatPage')

test('a group asks for the kind of the next red packet, and remembers the one chosen last', async () => {
  const { frame, global } = await openPage()
  const navigateTo = vi.spyOn(router, 'navigateTo').mockReturnValue()
  const chat = createChat('GROUPteam', { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn() })
  vi.mocked(useChatPage).mockReturnValue({ chat, gamerId: '', conversType: '' } as ReturnType<typeof useChatPage>)
  mount(RedPacketFlow, { global })
  const sheet = new DOMWrapper(frame)
  const kinds = () => sheet.findAll('[role=radio]').map(kind => kind.attributes('aria-checked'))

  chat.act('sendRedPack', 'V')
  await vi.waitUntil(() => kinds().length, { timeout: 5000 })
  expect(kinds()).toEqual(['true', 'false', 'false'])
  await sheet.findAll('[role=radio]')[1]!.trigger('click')
  await sheet.get('.vk-btn').trigger('click')
  expect(navigateTo).toHaveBeenCalledWith('/pagesRedpack/VgiveRedpack?receiveType=GROUP&imRoomId=team&redPacketType=SQ')
  chat.act('sendRedPack', 'CASH')
  await vi.waitUntil(() => kinds()[1] === 'true')
})
