import type { ChatMessage, MessageContent } from '@/api/chat'
import { cardKinds } from '@/components/chat/cards/layout'
import { userStorage } from '@/utils/storage/userStorage'

export type Sample = MessageContent & Partial<Pick<ChatMessage, 'flow' | 'status'>>

const image = (seed: number, Width = 400, Height = 400) => ({
  URL: `gen/photo/${seed}_w${Width}_h${Height}.svg`,
  Width,
  Height,
})
const custom = (data: string, description = ''): Sample => ({
  type: 'TIMCustomElem',
  payload: { data, description, extension: data },
})
const card = (businessID: string, fields: object = {}, description = '') =>
  custom(JSON.stringify({ businessID, ...fields }), description)
const own = (sample: Sample, status: ChatMessage['status'] = 'success'): Sample => ({ ...sample, flow: 'out', status })

const viewer = userStorage.userId
const logo = image(12).URL
const sent = { url: 'gen/file/clip.webm', name: '精彩时刻.webm', size: 2_400_000, seconds: 3 }
const images = [21, 22, 23, 24, 25].map(seed => image(seed).URL).join()
const order = { orderId: 1, productImg: logo, productNameAndSkuName: '排位上分-钻石', orderDt: '2026-05-01 20:30:00' }
const butler = {
  orderId: 1,
  title: '竞技场冲榜',
  desc: '管家为你创建了定制订单',
  content: '订单已支付',
  logo,
  amount: 120,
}
const proof = { ...order, qvpNickName: '夜航船', qvpAvatar: logo, text: '三连胜，截图如下', images }
const packet = { redPacketId: 'gallery', postscript: '恭喜发财' }

const FIELDS =
  `title content text msg desc description comment postscript activity amount price name productName skuName
  gameName weeklyDt wendaDeadlineDtStr productNameAndSkuName orderDt qvpNickName sendGamerNickName characterName
  serverName link url discountType discountMeta`.split(/\s+/)
const everyKind = (value: unknown, more: object) =>
  cardKinds.map(kind => card(kind, { ...Object.fromEntries(FIELDS.map(name => [name, value])), ...more }))
const asViewer = { customerId: viewer, receiveGamerId: viewer }

/** The states that the sandbox's chats don't show, or not to one user. */
export const chatSamples: Record<string, Sample[]> = {
  media: [
    { type: 'TIMImageElem', payload: { ImageInfoArray: [image(31, 3000, 300)] } },
    { type: 'TIMImageElem', payload: { ImageInfoArray: [] } },
    own({ type: 'TIMImageElem', payload: { ImageInfoArray: [image(32, 900, 600)] } }, 'unSend'),
    own({ type: 'TIMVideoElem', payload: { ...sent, width: 480, height: 270, poster: logo } }, 'unSend'),
    own({ type: 'TIMFileElem', payload: sent }, 'unSend'),
    { type: 'TIMVideoElem', payload: { ...sent, url: 'gone.webm', width: 270, height: 480 } },
    { type: 'TIMSoundElem', payload: { ...sent, url: 'gone.wav', seconds: 60 } },
    { type: 'TIMFaceElem', payload: { index: 99, data: 'unknown' } },
    { type: 'TIMGroupTipElem', payload: { text: '风见 成为 administrator', userIDList: [], operationType: 5 } },
    card('group_create', {}, '群聊创建成功'),
  ],
  orders: [
    card('customized_skill_srv_created', { ...butler, status: 'NOPAY' }),
    own(card('customized_skill_srv_created', { ...butler, status: 'NOPAY', housekeepezAvuzeId: viewer })),
    card('customized_skill_srv_apply_refund', { ...butler, status: 'REFUNDING', housekeepezAvuzeId: viewer }),
    card('customized_skill_srv_status_changed', { ...butler, status: 'PAYED' }),
    card('c2c_sku_info', {
      productName: '排位上分',
      name: '钻石',
      skuName: '局',
      faceImg: logo,
      price: 30,
      afterCouponPrice: 0,
      discountType: 'coupon',
    }),
    card('c2c_srv_order', { ...order, ...asViewer, title: '已取消', msg: '卖家<font color="red">超时</font>未接单' }),
    card('c2c_upload_proof', { ...proof, ...asViewer }),
    own(card('c2c_upload_proof', { ...proof, qvpId: viewer })),
    card('c2c_order_comment', { ...order, ...asViewer }),
    card('c2c_order_comment', { ...order, qvpId: viewer, star: 4 }),
    card('stdsrv_finish_proof', proof, '服务完成凭证'),
    card('stdsrv_wait_commit', { orderAutoGreatCommentDay: 3 }),
    card('stdsrv_commited', { star: 5 }),
    card('stdsrv_commited_for_qvp'),
    card('send_red_packet_msg', { ...packet, redpacketType: 'SQ' }),
    card('send_red_packet_msg', { ...packet, redpacketType: 'ZS', allowReceiveGamerIds: [1] }),
    card('kf_rated', { checked: 2 }),
  ],
  broken: [
    custom('{'),
    card('constructor'),
    ...everyKind({ toString: null }, { ...asViewer, images: 7, item: [null] }),
  ],
  hostile: everyKind(`<img src=x onerror=alert(1)><a href="javascript:alert(1)">${'W'.repeat(60)}</a>`, {
    ...asViewer,
    status: 'NOPAY',
    star: 1e9,
    score: 1e9,
    rewardAmount: 1e20,
    images: ',,gone.png',
  }),
}
