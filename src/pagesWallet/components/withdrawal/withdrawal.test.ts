import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { WithdrawalDetail } from '@/api/withdrawal'
import { useWithdrawalAmount } from './useWithdrawalAmount'
import { withdrawalFacts } from './withdrawalFacts'

const post = vi.hoisted(() => vi.fn<(path: string, input: { amount: string }) => Promise<unknown>>())
vi.mock('@/utils/network/http', () => ({ http: { post }, reportError() {} }))
vi.mock('@/utils/network/processError', () => ({ processError() {} }))

describe('the typed amount', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    post.mockReset().mockImplementation((_, { amount }) => Promise.resolve({ data: { requestAmount: amount } }))
  })
  afterEach(() => vi.useRealTimers())

  function open(balance?: string) {
    const amount = effectScope().run(() => useWithdrawalAmount(() => balance))!
    async function type(text: string, pause = 300) {
      amount.inputValue = text
      await vi.advanceTimersByTimeAsync(pause)
    }
    return { amount, type }
  }

  it.each([
    ['100', '250.10', true, 1],
    ['99.99', '250.10', false, 1],
    ['250.1', '250.10', true, 1],
    ['250.11', '250.10', false, 1],
    ['100', undefined, false, 1],
    ['100.', '250.10', false, 0],
    ['100.001', '250.10', false, 0, '请输入正确金额，最多两位小数'],
    ['1e2', '250.10', false, 0, '请输入正确金额，最多两位小数'],
  ])('%s of %s: accepted %s, after %i requests', async (text, balance, accepted, requests, refusal = '') => {
    const { amount, type } = open(balance)
    await type(text)
    expect([amount.isAccepted, post.mock.calls.length, amount.refuseWithdrawalMsg]).toEqual([
      accepted,
      requests,
      refusal,
    ])
  })

  it('is priced once a pause, and a late estimate is dropped', async () => {
    let reply = (_: unknown) => {}
    post.mockReturnValueOnce(new Promise(resolve => (reply = resolve)))
    const { amount, type } = open('500')
    await type('1', 200)
    await type('15', 200)
    await type('150')
    expect(post.mock.calls.map(([, input]) => input.amount)).toEqual(['150'])

    await type('160', 100)
    reply({ data: { requestAmount: '150' } })
    await vi.advanceTimersByTimeAsync(0)
    expect(amount.isAccepted).toBe(false)
    await vi.advanceTimersByTimeAsync(200)
    expect(amount).toMatchObject({ isAccepted: true, taxInfo: { requestAmount: '160' } })
  })

  it.each([
    ['withdraw.refused', false],
    ['device_no_network', true],
    ['error.unknown', true],
  ])('shows the reason of %s until an estimate succeeds', async (code, canRetry) => {
    post.mockRejectedValueOnce({ code, message: '不行' })
    const { amount, type } = open('500')
    await type('150')
    expect(amount).toMatchObject({ isAccepted: false, refuseWithdrawalMsg: '不行', canRetry })
    await type('160')
    await type('170', 0)
    expect(amount).toMatchObject({ isAccepted: false, refuseWithdrawalMsg: '' })
  })
})

it.each([
  [{ status: 'SUCC', thdActualTransfer: '1000.5' }, '实际到账', '¥ 1,000.50'],
  [{ status: 'SUCC', thdActualTransfer: '0.00' }, '实际到账', '¥ 95.88'],
  [{ status: 'FAIL', failReason: '' }, '失败原因', '打款失败，请重新提现联系客服'],
  [{ status: 'FAIL' }, '预估税金', undefined],
  [{ status: 'NEW', createDt: '今天' }, '申请时间', '今天'],
])('the detail of %o has %s: %s', (record, caption, value) => {
  const facts = withdrawalFacts({ netArrivalAmount: '95.88', ...record } as WithdrawalDetail)
  expect(facts.find(({ title }) => title === caption)?.value).toBe(value)
})
