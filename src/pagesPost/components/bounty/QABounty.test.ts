import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { router } from '@/utils/navigation/routerUtil'
import { session } from '@/utils/session/session'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../tests/inPage'
import QABounty from './QABounty.vue'

vi.mock('@/utils/chat/imUtil')

/** Steps are tiles to tap (numbers) and texts to type. */
async function submit(steps: (number | string)[], balance: number | null) {
  const { global } = await openPage()
  session.userToken('t')
  vi.spyOn(http, 'get').mockImplementation((path: string) =>
    Promise.resolve({ code: 'succ', data: path.includes('Balance') ? balance : [5, 50] } as never),
  )
  const toast = vi.spyOn(view, 'showToast').mockClear().mockResolvedValue()
  const recharge = vi.spyOn(router, 'goWalletRecharge').mockClear().mockReturnValue()
  const sheet = mount(QABounty, { global })
  await flushPromises()
  for (const step of steps)
    await (typeof step === 'number'
      ? sheet.get(`[aria-label="${step}V币"]`).trigger('click')
      : sheet.get('input').setValue(step))
  await sheet.get('footer button:last-child').trigger('click')
  return {
    said: toast.mock.calls.flat().join(),
    confirmed: sheet.emitted('confirm')?.flat()[0],
    opensRecharge: recharge.mock.calls.length > 0,
  }
}

it.each<[steps: (number | string)[], balance: number | null, said: string, confirmed?: number]>([
  [[], 20, '请选择或输入悬赏金额'],
  [[5, 5], 20, '请选择或输入悬赏金额'],
  [['abc'], 20, '请输入正确金额'],
  [['10.555'], 20, '请输入正确金额'],
  [['0.00'], 20, '金额不能为0'],
  [['9.99'], 20, '自定义悬赏最低金额：10V币'],
  [['12', 5], 20, '已设置悬赏', 5],
  [[5, '12'], 20, '已设置悬赏', 12],
  [['10.3'], 10.1 + 0.2, '已设置悬赏', 10.3],
  [[50], 20, '余额不足，请充值'],
  [[5], null, '正在获取余额，请稍后再试'],
])('%j with a balance of %s: %s', async (steps, balance, said, confirmed) => {
  expect(await submit(steps, balance)).toEqual({ said, confirmed, opensRecharge: said.includes('不足') })
})
