import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../tests/inPage'
import RefundApplyPop from './RefundApplyPop.vue'
import RefundReasonSelector from './RefundReasonSelector.vue'

afterEach(() => void vi.restoreAllMocks())

const order = (orderId: string) => ({ orderId, srvProductImg: '', srvProductName: '陪练', payAmount: '45.00' })

async function openSheet() {
  const { global, frame } = await openPage()
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  let respond = () => {}
  const post = vi
    .spyOn(http, 'post')
    .mockReturnValue(new Promise(resolve => (respond = () => resolve({ code: 'succ' }))))
  const pop = mount(RefundApplyPop, { global, props: { show: true, data: order('1') } })
  await flushPromises()
  pop.getComponent(RefundReasonSelector).vm.$emit('confirm', '其他')
  const sheet = new DOMWrapper(frame)
  return { pop, sheet, toast, post, respond, submit: () => sheet.get('footer button').trigger('click') }
}

it('wants a description for "其他", and sends once', async () => {
  const { pop, sheet, toast, post, respond, submit } = await openSheet()
  await submit()
  expect(toast).toHaveBeenCalledWith('请填写退款说明')

  await sheet.get('textarea').setValue('掉线')
  await submit()
  await submit()
  respond()
  await flushPromises()
  expect(post.mock.calls).toEqual([['/c2c/order/applyRefund', { orderId: '1', reason: '其他', description: '掉线' }]])
  expect(pop.emitted()).toMatchObject({ close: [[]], refresh: [['1']] })
})

it("starts empty for another order, and the earlier one's response leaves it open", async () => {
  const { pop, sheet, respond, submit } = await openSheet()
  await sheet.get('textarea').setValue('掉线')
  await submit()
  await pop.setProps({ show: false })
  await pop.setProps({ show: true, data: order('2') })
  respond()
  await flushPromises()
  expect(sheet.get('textarea').element.value).toBe('')
  expect(sheet.text()).toContain('请选择')
  expect([pop.emitted('close'), pop.emitted('refresh')]).toEqual([undefined, [['1']]])
})
