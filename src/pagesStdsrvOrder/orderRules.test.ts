/*
 * Pins down the rules for order buttons, the confirmation countdown, the ids in notices and the
 * tabs on offer, each as a table of cases. `offer` folds menu and buttons into one line of text,
 * so that a single comparison covers which entries appear, their order and which one is filled.
 * The cases name just the fields that matter and spread them over a plain base.
 */
import { expect, it } from 'vitest'
import { moreActions, orderButtons, type OrderState, type Viewer } from './orderButtons'
import { autoFinishSeconds, leaveNotice } from './orderStatus'
import { offeredTabs } from './orderTabs'

/** The menu's entries in brackets, then the buttons; "*" marks the filled one, and "群" is short for "进入服务群". */
function offer(fields: Partial<OrderState>, viewer: Viewer) {
  const flags = { isInAbnormal: false, hasProof: false, hasComment: false, canComment: false, canApply: false }
  // `fields` comes last, so a case can override the finished order with an open group that stands
  // as the base.
  const order: OrderState = { status: 'FINISH', imGroupIsAvailable: true, ...flags, ...fields }
  return [
    ...moreActions(order, viewer).map(({ text }) => `(${text})`),
    ...orderButtons(order, viewer).map(({ text, type }) => text + (type === 'filled' ? '*' : '')),
  ]
    .join(' ')
    .replace('进入服务群', '群')
}

// A line without "*" is a real expectation: for SRVING without proof the filled button would be
// `confirmFinish`, which is hidden.
it.each<[Partial<OrderState>, string]>([
  [{ status: 'MATCH' }, '(取消订单) 群*'],
  [{ status: 'WAIT_START', imGroupIsAvailable: false }, '(取消订单)'],
  [{ status: 'SRVING' }, '群'],
  [{ status: 'SRVING', hasProof: true }, '群 确认完成*'],
  [{ status: 'SRVING', hasProof: true, isInAbnormal: true }, '群*'],
  [{ status: 'WAIT_COMMENT', canComment: true, canApply: true }, '(售后申诉) 群 去评价 再来一单*'],
  [{ status: 'WAIT_COMMENT' }, '群 再来一单*'],
  [{ status: 'FINISH', hasComment: true, canComment: true }, '群 查看评价 再来一单*'],
  [{ status: 'CANCELING', isInAbnormal: true }, '群 再来一单*'],
  [{ status: 'REFUNDFAIL', canComment: true, canApply: true }, '群 再来一单*'],
  [{ status: 'CANCEL', imGroupIsAvailable: false }, '再来一单*'],
])('offers the buyer of %j: %s', (fields, expected) => {
  expect(offer(fields, { isQvp: false, place: 'list' })).toBe(expected)
  // The same text is expected in both places, since a buyer's offer doesn't depend on `place`.
  expect(offer(fields, { isQvp: false, place: 'detail' })).toBe(expected)
})

// The two texts differ where the page leaves out the buttons for proof and review. With both
// present, the list fills `previewComment`, while the page has just the group button to fill.
it.each<[Partial<OrderState>, string, string]>([
  [{ status: 'MATCH' }, '', '群'],
  [{ status: 'WAIT_START' }, '群 开始服务*', '群 开始服务*'],
  [{ status: 'WAIT_START', imGroupIsAvailable: false }, '开始服务*', '开始服务*'],
  [{ status: 'SRVING' }, '群 完成服务*', '群 完成服务*'],
  [{ status: 'SRVING', hasProof: true }, '群', '群'],
  [{ status: 'FINISH', canApply: true }, '群 上传服务凭证*', '群 上传服务凭证*'],
  [{ status: 'FINISH', hasComment: true }, '群 上传服务凭证 查看评价*', '群 上传服务凭证*'],
  [{ status: 'FINISH', hasProof: true }, '群 查看凭证*', '群*'],
  [{ status: 'FINISH', hasProof: true, hasComment: true }, '群 查看凭证 查看评价*', '群*'],
  [{ status: 'FINISH', imGroupIsAvailable: false }, '', ''],
  [{ status: 'REFUNDING', hasProof: true }, '', '群*'],
  [{ status: 'REFUND' }, '群*', '群'],
  [{ status: 'CANCEL' }, '群*', '群'],
  [{ status: 'CANCEL', imGroupIsAvailable: false }, '', ''],
])('offers the gamer of %j: "%s" in the list, "%s" on its page', (fields, inList, onPage) => {
  expect(offer(fields, { isQvp: true, place: 'list' })).toBe(inList)
  expect(offer(fields, { isQvp: true, place: 'detail' })).toBe(onPage)
})

it('leaves out only the way into the group on a page opened from it', () => {
  expect(offer({ status: 'WAIT_START' }, { isQvp: false, place: 'detail', isFromIM: true })).toBe('(取消订单)')
  // The upload button stays although the group button is gone: the group is available, and
  // `isFromIM` is applied after the offer is made.
  expect(offer({ status: 'FINISH' }, { isQvp: true, place: 'detail', isFromIM: true })).toBe('上传服务凭证*')
})

// An explicit undefined replaces the base's 600, while {} keeps it. null and '' give no countdown
// because `parseFloat` makes NaN of both; `Number` would have made 0 of them, a countdown already
// over. A real 0 stays 0.
it.each<[object, number | undefined]>([
  [{}, 600],
  [{ autoFinishSecond: '90' }, 90],
  [{ autoFinishSecond: 0 }, 0],
  [{ autoFinishSecond: undefined }, undefined],
  [{ autoFinishSecond: null }, undefined],
  [{ autoFinishSecond: '' }, undefined],
  [{ hasProof: false }, undefined],
  [{ refundStatus: 'APPLY' }, undefined],
  [{ refundStatus: 'REJECT' }, 600],
  [{ status: 'FINISH' }, undefined],
])('counts down a proven service with %o from %s', (fields, seconds) => {
  expect(autoFinishSeconds({ status: 'SRVING', hasProof: true, autoFinishSecond: 600, ...fields })).toBe(seconds)
})

// An acceptance id wins over the refund id. For CANCEL and CANCELING the refund id is passed over
// although the base has one, and the order's own id is used.
it.each<[Partial<Parameters<typeof leaveNotice>[0]>, string, string]>([
  [{ orderAcceptId: 'accept' }, 'accept', 'ORDER_ACCEPT'],
  [{}, 'refund', 'ORDER_REFUND'],
  [{ status: 'CANCEL' }, 'order', 'ORDER'],
  [{ status: 'CANCELING' }, 'order', 'ORDER'],
  [{ orderRefundId: undefined }, 'order', 'ORDER'],
])('announces a refunded order with %o by its %s id', (fields, id, type) => {
  expect(leaveNotice({ status: 'REFUND', orderId: 'order', orderRefundId: 'refund', ...fields })).toEqual({ id, type })
})

// A signed GR gamer gets the seller's tab with all counts at zero, and one order to serve is
// enough without any identity. The third case has neither: `srvOrderNum` counts on the buyer's
// side, and `isSign` without the type GR doesn't suffice.
it.each([
  [{}, { isSign: true, gamerType: 'GR' }, 'provider consumer'],
  [{}, { isSign: false, gamerType: 'GR' }, 'consumer'],
  [{ srvOrderNum: 2 }, { isSign: true }, 'consumer'],
  [{ srvOrderAcceptOrderNum: 1 }, {}, 'provider consumer'],
  [{ c2cOrderAcceptOrderNum: 1 }, undefined, 'provider consumer'],
])('offers for the counts %j and the identity %j the tabs %s', (counts, identity, tabs) => {
  const none = { c2cOrderNum: 0, srvOrderNum: 0, c2cOrderAcceptOrderNum: 0, srvOrderAcceptOrderNum: 0 }
  expect(offeredTabs({ ...none, ...counts }, identity).join(' ')).toBe(tabs)
})
