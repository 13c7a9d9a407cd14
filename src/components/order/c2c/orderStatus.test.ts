import { expect, it } from 'vitest'
import { moreActions, orderButtons, type OrderState } from './orderButtons'
import { acceptSeconds, readNote } from './orderStatus'

const order = (fields: Partial<OrderState>): OrderState => ({
  status: 'REFUND_APPLY',
  isComment: false,
  canRefund: false,
  ...fields,
})
const proof = { recordScreenshotImg: 'a.png' }

// The buyer's card, the buyer's page, the seller's card, the seller's page.
it.each<[Partial<OrderState>, ...string[]]>([
  [{ status: 'MATCH' }, '取消订单', '取消订单', '拒绝 立即接单', '拒绝 立即接单'],
  [{ status: 'SERVICE', canRefund: true }, '发起退款', '发起退款', '上传服务凭证', '上传凭证'],
  [{ status: 'COMPLETE' }, '确认完成', '确认完成', '', ''],
  [{ status: 'COMPLETE', ...proof }, '查看凭证 确认完成', '确认完成', '查看凭证', ''],
  [{ status: 'FINISH', refundStatus: 'REJECT_REFUND' }, '去评价 再来一单', '申诉 确认完成服务 去评价 再来一单', '', ''],
  [{ status: 'FINISH', isComment: true, ...proof }, '查看评价 再来一单', '再来一单', '查看凭证 查看评价', ''],
  [{ refundStatus: 'PENDING_REFUND', ...proof }, '', '', '拒绝退款 同意退款', '拒绝退款 同意退款'],
  [{ refundStatus: 'REJECT_REFUND' }, '售后申诉', '申诉 确认完成服务', '', ''],
  [{ refundStatus: 'APPEAL' }, '', '', '', ''],
  // Two codes that are also statuses.
  [{ refundStatus: 'CANCEL' }, '', '', '', ''],
  [{ status: 'REFUND', refundStatus: 'REFUND' }, '再来一单', '再来一单', '', ''],
  [{ status: 'CANCEL' }, '删除订单 再来一单', '删除订单 再来一单', '删除订单', '删除订单'],
  [{ status: 'COMMENT' }, '', '', '', ''],
])('offers for %j', (fields, ...expected) => {
  const offered = [false, true].flatMap(isQvp =>
    (['list', 'detail'] as const).map(place =>
      [...moreActions(order(fields), isQvp), ...orderButtons(order(fields), isQvp, place)]
        .map(({ text }) => text)
        .join(' '),
    ),
  )
  expect(offered).toEqual(expected)
})

it.each([
  ['MATCH', { appealDdlSeconds: 0, acceptOrderDdlSeconds: 90 }, 90],
  ['MATCH', { acceptOrderDdlSeconds: -1 }, 0],
  ['REFUND_APPLY', { appealDdlSeconds: 90 }, 0],
] as const)("a card's countdown in %s with %j", (status, countDownInfo, seconds) =>
  expect(acceptSeconds({ status, countDownInfo })).toBe(seconds),
)

it.each([
  ['请等待', { before: '请等待' }],
  ['已拒绝\n可以申诉\n多余', { heading: '已拒绝', before: '可以申诉' }],
  ['已拒绝\n请在{appealDdl}内申诉', { heading: '已拒绝', before: '请在', seconds: 120, after: '内申诉' }],
  ['请在{refundProcessDdl}内处理', { seconds: 0 }],
  ['请在{}内处理', { seconds: 0 }],
])('reads the note %j', (note, expected) =>
  expect(readNote({ note, countDownInfo: { refundProcessDdlSeconds: 0, appealDdlSeconds: 120 } })).toEqual({
    heading: '',
    before: '',
    after: '',
    ...expected,
  }),
)
