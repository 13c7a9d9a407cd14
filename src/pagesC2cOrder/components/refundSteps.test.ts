import { expect, it } from 'vitest'
import { refundSteps, type AfterSale } from './refundSteps'

const request = { refundReason: '掉线', refundReasonDesc: '', createDt: '1日' }
const REQUEST = '退款信息: 退款原因=掉线 退款金额=9.00币 申请时间=1日'

it.each<[Partial<AfterSale>, string[]]>([
  [{}, []],
  [{ refundSourceScene: 'QVP_REJECT_ACCEPT' }, ['退款信息: 退款原因=vez拒绝接单 退款金额=9.00币']],
  [{ refundSourceScene: 'ADMIN_REFUND_ORDER', refundInfo: request }, [REQUEST]],
  [
    {
      refundInfo: { ...request, rejectDt: '2日', rejectImg: 'a,b', appealDt: '3日', appealImg: '', appealOpDt: '4日' },
    },
    ['客服拒绝退款: 时间=4日', '用户发起申诉: 申诉时间=3日', 'vazUZE拒绝退款: 拒绝原因= a b', REQUEST],
  ],
  [
    { refundInfo: { ...request, appealOpDt: '4日', appealResult: 'SUPPORT_BUYER' } },
    ['客服同意退款: 时间=4日', REQUEST],
  ],
])('tells the story of %j', (fields, expected) => {
  const cards = refundSteps({ payAmount: '9.00', ...fields })
  expect(
    cards.map(({ title, rows, images }) => [`${title}:`, ...rows.map(row => row.join('=')), ...images].join(' ')),
  ).toEqual(expected)
})
