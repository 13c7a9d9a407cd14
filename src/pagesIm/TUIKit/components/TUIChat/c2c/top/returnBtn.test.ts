import { expect, test } from 'vitest'
import { returnBtn } from './returnBtn'

const countDownInfo = { acceptOrderDdlSeconds: 1, refundProcessDdlSeconds: 2, appealDdlSeconds: 3 }
const summary = (...args: Parameters<typeof returnBtn>) => Object.values(returnBtn(...args)).join(' ')

test.each([
  ['MATCH', undefined, 'accept 接单 1', '待接单 1'],
  ['SERVICE', 'CANCEL', 'uploadProof 完成服务', '进行中'],
  ['COMPLETE', undefined, '待客户确认', 'finishSrv 确认完成'],
  ['REFUND_APPLY', 'PENDING_REFUND', '待处理 2', '申请退款中'],
  ['REFUND_APPLY', 'REJECT_REFUND', '客户处理中', '退款失败 3'],
  ['REFUND_APPLY', 'APPEAL', '申诉中', '申诉中'],
  ['REFUND_APPLY', 'CANCEL', '', ''],
  ['FINISH', 'APPEAL', '', ''],
] as const)('%s with refund stage %s: the seller sees "%s", the buyer "%s"', (status, refundStatus, ...sides) => {
  expect([true, false].map(isQvp => summary({ status, refundStatus, countDownInfo }, isQvp))).toEqual(sides)
})

test('an order without deadlines has no countdown', () => {
  expect(returnBtn({ status: 'MATCH' }, false).times).toBeUndefined()
})
