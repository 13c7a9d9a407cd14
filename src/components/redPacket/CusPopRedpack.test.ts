import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { RedPacketDetail } from '@/api/redPacket'
import { http } from '@/utils/network/http'
import { router } from '@/utils/navigation/routerUtil'
import { session } from '@/utils/session/session'
import { userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../tests/inPage'
import CusPopRedpack from './CusPopRedpack.vue'
import { redPacketStatus } from './redPacketStatus'

vi.mock('@/utils/chat/imUtil')

type Details = Partial<RedPacketDetail>

/** Shows the packet 5, whose details and opening answer as given. */
async function popup(details: Details | undefined, opened: () => Promise<unknown> = () => Promise.resolve({})) {
  const { frame, global } = await openPage()
  session.userToken('t')
  const get = vi.spyOn(http, 'get').mockResolvedValue({ code: 'succ', data: details } as never)
  const post = vi
    .spyOn(http, 'post')
    .mockClear()
    .mockImplementation(opened as never)
  const toast = vi.spyOn(view, 'showToast').mockClear().mockResolvedValue()
  const navigateTo = vi.spyOn(router, 'navigateTo').mockClear().mockReturnValue()
  const wrapper = mount(CusPopRedpack, { global, props: { value: true, redPackId: '5', redpackType: 'CASH' } })
  await flushPromises()
  const sheet = new DOMWrapper(frame)
  const openButton = () => sheet.find('[aria-label="开红包"]')
  async function open() {
    await openButton().trigger('click')
    await flushPromises()
  }
  const said = () => toast.mock.calls.flat().join()
  const urls = () => navigateTo.mock.calls.flat().join()
  return { wrapper, sheet, get, post, open, openButton, said, urls }
}

const refused = (code: string) => () => Promise.reject(Object.assign(new Error(), { code, message: '不能领取' }))
const DETAIL = '/pagesRedpack/redpackDetail?redPackId=5'

test.each<[Details, () => Promise<unknown>, kept: string | undefined, said: string, url: string, posts: number]>([
  [{ status: 'expires' }, refused(''), 'isExpired', '红包已过期', '', 0],
  [{ status: 'all_received' }, refused(''), 'isAlready', '红包已领完', '', 0],
  [{ status: 'received' }, refused(''), undefined, '', DETAIL, 0],
  [{ redPacketType: 'GR', gamerId: 'unloginuser' }, refused(''), undefined, '', '', 0],
  [
    { redPacketType: 'SQ', gamerId: 'unloginuser' },
    async () => ({ data: { amount: '1' } }),
    'isReceived',
    '',
    DETAIL,
    1,
  ],
  [{}, refused('redPacket.RECEIVE_ALREADY'), 'isReceived', '', DETAIL, 1],
  [{}, refused('busy'), undefined, '不能领取', '', 1],
  [{}, async () => ({ data: null }), undefined, '领取失败', '', 1],
])('%o keeps %s %s', async (details, opened, kept, said, url, posts) => {
  redPacketStatus.set('5', '' as never)
  const one = await popup({ status: 'wait_receive', redPacketType: 'PT', ...details }, opened)
  await one.open()
  expect(userStorage.userId).toBe('unloginuser')
  expect([redPacketStatus.get('5') || undefined, one.said(), one.urls(), one.post.mock.calls.length]).toEqual([
    kept,
    said,
    url,
    posts,
  ])
})

test.each([
  ['gamer.realnameAuth.gamerNotRealNameAuthed', '去实名', '/pagesMy/setting/realNameAuth'],
  ['redPacket.BIND_ALIPAY_FIRST', '立即绑定', '/pagesMy/setting/accountSecurity'],
  ['redPacket.NOT_GROUP_MEMBER', '申请加入', '/pagesGroup/apply?groupId=g'],
])('%s offers a way out, which stays when the packet closes', async (code, confirm, url) => {
  const { wrapper, sheet, open, urls } = await popup(
    { status: 'wait_receive', groupId: 'g', groupName: '小队' },
    refused(code),
  )
  await open()
  expect(wrapper.emitted('close')).toHaveLength(1)
  await wrapper.setProps({ value: false })
  await vi.waitUntil(() => sheet.text().includes(confirm))
  await sheet
    .findAll('button')
    .find(button => button.text() === confirm)!
    .trigger('click')
  expect(urls()).toBe(url)
})

test('another packet shows nothing of the one before, and an empty reply frees the button', async () => {
  const { wrapper, get, post, open, openButton } = await popup({ status: 'wait_receive' }, async () => ({}))
  await open()
  await open()
  expect(post).toHaveBeenCalledTimes(2)

  await wrapper.setProps({ value: false })
  get.mockReturnValue(new Promise(() => {}))
  await wrapper.setProps({ value: true, redPackId: '6' })
  await flushPromises()
  expect(openButton().exists()).toBe(false)
})
