import { flushPromises } from '@vue/test-utils'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { router } from '@/utils/navigation/routerUtil'
import { gate } from '../../../tests/gate'
import { openSheet } from '../../../tests/inSheet'
import CustomerRewardPop from './CustomerRewardPop.vue'
import KfRatingSheet from './KfRatingSheet.vue'
import { useKfRating, type KfRatingHost } from './useKfRating'

vi.mock('@/mixins/basics', async original => ({ ...(await original()), isLogin: { value: true } }))
afterEach(() => vi.restoreAllMocks())

describe('the rating form', () => {
  async function openRating() {
    let rating!: KfRatingHost
    const Host = defineComponent({
      inheritAttrs: false,
      setup() {
        rating = useKfRating()
        return () => h(KfRatingSheet, { rating })
      },
    })
    const sheet = await openSheet(Host, {}, () => [{ name: '太慢' }, { name: '没解决' }])
    async function open(sessionId: string, score?: number) {
      rating.open({ sessionId }, score)
      await flushPromises()
      await vi.dynamicImportSettled()
      await flushPromises()
    }
    return { ...sheet, open, sent: () => sheet.post.mock.calls.map(([, body]) => body) }
  }

  test.each([
    [[], 4, '太慢'],
    [['没解决', '很不满'], 2, '没解决'],
    [['没解决', '一般'], 6, ''],
  ])('opened on 4, then %j: sends %i and "%s"', async (taps, ratingScore, negativeRatingReason) => {
    const { open, tap, sent } = await openRating()
    await open('a', 4)
    await tap(...taps, '提交评价')
    expect(sent()).toEqual([{ sessionId: 'a', ratingScore, negativeRatingReason, ratingScoreDes: '' }])
  })

  test('keeps its comment after a failure, but nothing for another consultation', async () => {
    const { open, tap, post, textarea, sent } = await openRating()
    post.mockRejectedValue({ code: 'busy', message: '请稍后再试' })
    await open('a', 4)
    await textarea().setValue('等了很久')
    await tap('没解决', '满意', '提交评价')
    await open('a', 4)
    await tap('提交评价')
    await open('b')
    await tap('提交评价')
    expect(sent().slice(1)).toEqual([
      { sessionId: 'a', ratingScore: 4, negativeRatingReason: '没解决', ratingScoreDes: '等了很久' },
      { sessionId: 'b', ratingScore: 10, negativeRatingReason: '', ratingScoreDes: '' },
    ])
  })

  test('sends one rating at a time, and drops the comment once it is accepted', async () => {
    const { open, tap, post, textarea } = await openRating()
    const reply = gate()
    post.mockReturnValue(reply.until as never)
    await open('a')
    await textarea().setValue('很好')
    await tap('提交评价')
    await open('a')
    await tap('提交评价')
    expect(post).toHaveBeenCalledOnce()
    reply.release()
    await flushPromises()
    await open('a')
    expect(textarea().element.value).toBe('')
  })
})

describe('the tip form', () => {
  async function openReward() {
    const account = { balance: 0 }
    // The quick amounts are requested first, and once.
    const read = vi.fn<() => unknown>(() => account.balance).mockReturnValueOnce([5, 200, 201])
    const sheet = await openSheet(CustomerRewardPop, {}, read)
    account.balance = 200
    await sheet.reopen()
    return sheet
  }

  test.each<[string[], number | string]>([
    [[], '请选择或输入打赏金额'],
    [['5V币', '5V币'], '请选择或输入打赏金额'],
    [['1.234'], '请输入正确金额'],
    [['1e1'], '请输入正确金额'],
    [['0.5'], '打赏最低金额：1V币'],
    [['99.5'], '最多可打赏99V币'],
    [['201V币'], '余额不足，请充值'],
    [['200V币'], 200],
    [['5V币', '1.5'], 1.5],
    [['99', '5V币'], 5],
  ])('%j leads to %j', async (steps, outcome) => {
    const { sheet, wrapper, tap, toast } = await openReward()
    const recharge = vi.spyOn(router, 'goWalletRecharge').mockReturnValue()
    for (const step of steps) await (step.endsWith('V币') ? tap(step) : sheet.get('input').setValue(step))
    await tap('打赏')
    expect([...toast.mock.calls, ...(wrapper.emitted('confirm') ?? [])]).toEqual([[outcome]])
    expect(recharge).toHaveBeenCalledTimes(outcome === '余额不足，请充值' ? 1 : 0)
  })
})
