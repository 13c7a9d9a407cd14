import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { chatMessage } from '../../../../tests/chatMessage'
import { openPage } from '../../../../tests/inPage'
import type { ChatMessage } from '@/api/chat'
import { config } from '@/config'
import { router } from '@/utils/navigation/routerUtil'
import { userStorage } from '@/utils/storage/userStorage'
import { chatKey, createChat } from '../model/chat'
import { srvDataInfoKey } from '../model/srvDataInfo'
import { layoutOf } from './layout'
import { redPacketStatus } from '../../redPacket/redPacketStatus'

const ME = 7
const FALLBACK = '[无法查看当前消息,请升级APP]'

beforeEach(() => {
  localStorage.clear()
  vi.spyOn(userStorage, 'userId', 'get').mockReturnValue(String(ME))
})

const custom = (data: object | string, from = 'ZAVADIZA8') =>
  chatMessage(
    { flow: 'in', from, nick: '丙' },
    {
      type: 'TIMCustomElem',
      payload: { data: typeof data === 'string' ? data : JSON.stringify(data), description: '', extension: '' },
    },
  )

async function render(message: ChatMessage, srvDataInfo = ref<object>()) {
  const { global } = await openPage()
  const chat = createChat('C2Ca', { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn() })
  /** The actions raised and the addresses opened. */
  const effects: unknown[] = []
  vi.spyOn(chat, 'act').mockImplementation((...call) => void effects.push(call))
  vi.spyOn(router, 'navigateTo').mockImplementation(url => void effects.push(url))
  const provide = { ...global.provide, [chatKey]: chat, [srvDataInfoKey]: srvDataInfo }
  const card = mount(() => h('div', h(layoutOf(message).component!, { message })), { global: { ...global, provide } })
  async function tap() {
    for (const button of card.findAll('button')) await button.trigger('click')
    return effects
  }
  return { card, tap }
}

const receipt = { businessID: 'receive_red_packet_msg', sendGamerNickName: '<b>甲</b>', receiveGamerNickName: '乙' }
const butler = { businessID: 'customized_skill_srv_created', orderId: 1 }
const sku = { businessID: 'c2c_sku_info', price: 30, skuName: '局' }
const comment = { businessID: 'c2c_order_comment', orderId: 1 }

test.each<[object | string, string]>([
  ['{', FALLBACK],
  [{ businessID: 'constructor' }, FALLBACK],
  [{ businessID: 'Common_Message' }, FALLBACK],
  [{ businessID: 'service_order_msg', title: '订单' }, FALLBACK],
  [{ businessID: 'group_custom_msg_center' }, ''],
  [{ businessID: 'system_center_tips_msg', content: '群聊创建成功' }, ''],
  [{ ...receipt, receiveGamerId: ME, sendGamerId: `ZAVADIZA${ME}` }, '你领取了<b>甲</b>的红包'],
  [{ ...receipt, receiveGamerId: 8, sendGamerId: `ZAVADIZA${ME}` }, '乙领取了你的红包'],
  [{ ...receipt, receiveGamerId: 8, sendGamerId: 'ZAVADIZA9' }, ''],
  [{ businessID: 'rights_remind_msg', text: '请转账' }, '丙发来提醒：请转账'],
  [{ ...butler, status: 'NOPAY' }, '订单待支付去支付'],
  [{ ...butler, status: 'NOPAY', housekeepezAvuzeId: ME }, '等待买家支付'],
  [{ ...butler, status: 'REFUNDING' }, '已发起退款，待管家审核'],
  [{ ...sku, afterCouponPrice: 0 }, '0币/局下单'],
  [{ ...sku, afterCouponPrice: null }, '30币/局下单'],
  [{ ...sku, price: {} }, '下单'],
  [{ ...comment, qvpId: ME }, ''],
  [{ ...comment, qvpId: ME, star: 4 }, '买家已评价'],
  [{ ...comment, qvpId: 8, star: 4 }, ''],
  [{ businessID: 'stdsrv_finish_proof', text: { toString: null }, images: null }, '查看凭证'],
])('%j reads "%s"', async (data, text) => {
  const { card } = await render(custom(data))
  expect(card.text().replace(/\s/g, '')).toBe(text)
})

const order = { businessID: 'c2c_srv_order', orderId: 'a&b' }
const textLink = (link: string) => ({ businessID: 'text_link', link })

test.each<[object, unknown[]]>([
  [{ ...order, qvpId: ME }, ['/pagesC2cOrder/srv/detail?orderId=a%26b&isFromIM=1']],
  [{ ...order, customerId: String(ME) }, ['/pagesC2cOrder/user/detail?orderId=a%26b&isFromIM=1']],
  [{ ...order, customerId: 8 }, []],
  [{ ...comment, customerId: ME }, [['customer-commit', expect.objectContaining({ orderId: '1' })]]],
  [{ businessID: 'kf_invite_rating', checked: 8 }, []],
  [textLink('https://example.com/a?b'), ['https://example.com/a?b']],
  [textLink('javascript:alert(1)//https://example.com'), []],
  [{ businessID: 'order', link: '/pagesMy/about' }, []],
])('tapping %j leads to %j', async (data, effects) => {
  const { tap } = await render(custom(data))
  expect(await tap()).toEqual(effects)
})

test.each([
  ['ZAVADIZA00004', 'dwclub://open', true],
  ['ZAVADIZA8', 'dwclub://open', false],
  ['ZAVADIZA8', `/${config.actWebViewKeyword}/prize`, false],
  ['ZAVADIZA8', '/pagesMy/about', true],
  ['ZAVADIZA8', 'https://example.com', true],
])('a notice from %s opens %s: %s', async (from, url, opens) => {
  const { tap } = await render(custom({ businessID: 'common_message', url }, from))
  expect(await tap()).toEqual(opens ? [url] : [])
})

const packet = { businessID: 'send_vcoin_red_packet_msg', redPacketId: 5, redpacketType: 'ZS' }
const opens = (redpackType: string) => ['openRedPack', { redpackType, redPackId: '5', showPopRedpack: true }]
const DETAIL = '/pagesRedpack/VredpackDetail?redPackId=5'

test.each<[string, ChatMessage, text: string, isFaded: boolean, effect: unknown]>([
  ['for anybody', custom(packet), '专属红包', false, opens('V')],
  ['for the viewer', custom({ ...packet, allowReceiveGamerIds: [ME] }), '专属红包', false, opens('V')],
  ['for somebody else', custom({ ...packet, allowReceiveGamerIds: [8] }), '专属红包', true, DETAIL],
  ["of the viewer's own", custom({ ...packet, redpacketType: 'GR' }, `ZAVADIZA${ME}`), '普通红包', false, DETAIL],
  ['of cash', custom({ ...packet, businessID: 'send_red_packet_msg' }), '专属红包', false, opens('CASH')],
  ['all taken', custom({ ...packet, isReceiveOver: true, isExpire: true }), '已领完', true, DETAIL],
  ['older than a day', custom({ ...packet, value: { time: 1 } }), '已过期', true, DETAIL],
])('a red packet %s', async (_case, message, text, isFaded, effect) => {
  const { card, tap } = await render(message)
  expect([card.text(), card.find('.faded').exists(), await tap()]).toEqual([text, isFaded, [effect]])
})

test('a forged card does not end the real packet', async () => {
  await render(custom({ ...packet, isReceiveOver: true }))
  const { tap } = await render(custom(packet))
  expect(await tap()).toEqual([opens('V')])
})

test('a red packet follows what the viewer has taken, whatever the message says', async () => {
  const { card } = await render(custom({ ...packet, isExpire: true }))
  redPacketStatus.set('5', 'isReceived')
  await nextTick()
  expect([card.text(), redPacketStatus.get('5')]).toEqual(['已领取', 'isReceived'])
})

test("the request for a review turns into the review when the group's information has it", async () => {
  const srvDataInfo = ref<object>()
  const { card, tap } = await render(
    custom({ businessID: 'stdsrv_wait_commit', orderAutoGreatCommentDay: 3 }),
    srvDataInfo,
  )
  expect(card.text()).toContain('3天')
  await tap()
  srvDataInfo.value = { orderComment: { star: 4 } }
  await nextTick()
  expect(card.text()).not.toContain('3天')
  expect(card.findAll('.lit')).toHaveLength(4)
  expect(await tap()).toEqual([['customer-commit'], ['see-commit-stdsrv']])
})
