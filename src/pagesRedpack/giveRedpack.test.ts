import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { router } from '@/utils/navigation/routerUtil'
import { payThrough } from '@/utils/platform/payChannel'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../tests/inPage'
import GiveRedpack from './giveRedpack.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/utils/platform/payChannel')
afterEach(() => void vi.useRealTimers())

const status = (status: string) => () => Promise.resolve({ data: { status } })
const failed = () => Promise.reject(new Error())
const empty = () => Promise.resolve({})

test.each([
  ['paid at the third query', [status('PAYING'), failed, status('SUCCESS')], '发送成功', 3, 1],
  ['refused', [status('FAIL')], '支付失败', 1, 0],
  ['never settled', Array<typeof failed>(20).fill(status('PAYING') as never), '支付超时', 11, 0],
  ['never answered', Array<typeof failed>(20).fill(failed), '支付超时', 11, 0],
  ['without a status', [empty], '支付超时', 1, 0],
] as const)('a payment that is %s', async (_case, replies, said, queries, leaves) => {
  const { global } = await openPage('/pages/post/post?receiveType=CHAT&redPacketType=GR&gamerId=7')
  vi.useFakeTimers()
  const left = [...replies]
  const get = vi
    .spyOn(http, 'get')
    .mockClear()
    .mockImplementation((() => left.shift()!()) as never)
  const post = vi
    .spyOn(http, 'post')
    .mockClear()
    .mockResolvedValue({ data: { redpacketId: '5', appPayInfo: 'order' } } as never)
  const toast = vi.spyOn(view, 'showToast').mockClear().mockResolvedValue()
  const goBack = vi.spyOn(router, 'goBack').mockClear().mockReturnValue()
  vi.mocked(payThrough).mockResolvedValue('paid')

  const page = mount(GiveRedpack, { global })
  await page.get('[aria-label="金额"]').setValue('007')
  const send = page.get('.vk-btn')
  await send.trigger('click')
  await send.trigger('click')
  await vi.advanceTimersByTimeAsync(8000)
  await flushPromises()

  expect(post.mock.calls).toEqual([
    [
      '/redPacket/sendRedPacket',
      {
        redPacketType: 'GR',
        receiveType: 'CHAT',
        postscript: '恭喜发财，大吉大利',
        amount: '7',
        receiveGamerIds: ['7'],
      },
      { showToast: false },
    ],
  ])
  expect(JSON.stringify(toast.mock.calls)).toContain(said)
  expect([get.mock.calls.length, goBack.mock.calls.length]).toEqual([queries, leaves])
})
