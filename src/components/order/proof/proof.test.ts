import { flushPromises } from '@vue/test-utils'
import { afterEach, describe, expect, it, vi } from 'vitest'
import VkImageUpload from '@/components/vkImageUpload/vkImageUpload.vue'
import { openSheet } from '../../../../tests/inSheet'
import { gate } from '../../../../tests/gate'
import C2cProofPopup from './c2c/C2cProofPopup.vue'
import C2cQvpUploadProofPopup from './c2c/C2cQvpUploadProofPopup.vue'
import UploadProofPopup from './c2c/UploadProofPopup.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/mixins/basics', async original => ({
  ...(await original<object>()),
  currentUser: { value: { gamerId: 7 } },
}))
afterEach(() => vi.restoreAllMocks())

async function fill({ wrapper, textarea }: Awaited<ReturnType<typeof openSheet>>, text: string, keys: string[]) {
  await textarea().setValue(text)
  await wrapper.findComponent(VkImageUpload).setValue(keys.map(url => ({ url, fileId: url })))
}

describe('the proof form', () => {
  it.each([
    ['', [], '请填写文字说明~'],
    ['赢了', [], '请上传凭证图片~'],
  ])('refuses %j with %j', async (text, keys, message) => {
    const form = await openSheet(C2cQvpUploadProofPopup, { orderId: '1' })
    await fill(form, text, keys)
    await form.tap('提交')
    expect(form.toast.mock.calls).toEqual([[message]])
    expect(form.post).not.toHaveBeenCalled()
  })

  it.each([
    ['in the chat for the same order', C2cQvpUploadProofPopup, { orderId: '1' }, {}, true],
    ['in the chat for another order', C2cQvpUploadProofPopup, { orderId: '1' }, { orderId: '2' }, false],
    ['on an order page', UploadProofPopup, { order: { orderId: '1' } }, {}, false],
  ])('reopened %s', async (_, popup, props, changed, isKept) => {
    const form = await openSheet(popup, props)
    await fill(form, '赢了', ['a'])
    await form.reopen(changed)
    expect(form.textarea().element.value).toBe(isKept ? '赢了' : '')
    expect(form.sheet.text()).toContain(isKept ? '1/9' : '0/9')
  })

  it('sends the same input again after a refusal', async () => {
    const form = await openSheet(UploadProofPopup, { order: { orderId: '1' } })
    form.post.mockRejectedValueOnce({ code: 'busy', message: '请稍后再试' })
    await fill(form, '赢了', ['b', 'a'])
    await form.tap('提交')
    expect(form.wrapper.emitted('success')).toBeUndefined()
    await form.tap('提交')
    expect(form.post.mock.lastCall?.[1]).toEqual({ orderId: '1', screenshotDesc: '赢了', screenshots: 'b,a' })
    expect(form.wrapper.emitted('update:show')).toEqual([[false]])
  })

  it('sends once, and a late reply leaves the next order’s form alone', async () => {
    const form = await openSheet(UploadProofPopup, { order: { orderId: '1' } })
    const { until, release } = gate()
    form.post.mockReturnValue(until as never)
    await fill(form, '赢了', ['a'])
    await form.tap('提交', '提交')
    await form.reopen({ order: { orderId: '2' } })
    await fill(form, '第二单', [])
    release()
    await flushPromises()
    expect(form.post).toHaveBeenCalledOnce()
    expect(form.wrapper.emitted('success')).toEqual([['1']])
    expect(form.wrapper.emitted('update:show')).toBeUndefined()
    expect(form.textarea().element.value).toBe('第二单')
  })
})

describe('the proof of a chat card', () => {
  const order = { orderId: '1', customerId: '7', images: 'a' }

  it.each([
    ['7', 'COMPLETE', true],
    ['7', 'FINISH', false],
    ['8', 'COMPLETE', false],
  ])('bought by %s and %s, can be finished: %s', async (customerId, status, canFinish) => {
    const { button } = await openSheet(C2cProofPopup, { order }, () => ({ status, customezAvuzeId: customerId }))
    expect(!!button('确认完成')).toBe(canFinish)
  })

  it('shows the order that would be finished, whatever the card says of it', async () => {
    const record = { srvProductName: '山海行纪', srvSkuName: '整晚畅玩', recordScreenshotImg: 'real-proof' }
    const forged = { ...order, productNameAndSkuName: '轻松一局', images: 'forged-proof' }
    const { sheet } = await openSheet(C2cProofPopup, { order: forged }, () => record)
    expect(sheet.html()).toMatch(/山海行纪-整晚畅玩.*real-proof/s)
    expect(sheet.html()).not.toMatch(/轻松一局|forged-proof/)
  })

  it('does not go by the status of an earlier opening', async () => {
    const read = vi
      .fn()
      .mockResolvedValueOnce({ status: 'COMPLETE', customezAvuzeId: '7' })
      .mockRejectedValue({ code: 'busy' })
    const { button, reopen } = await openSheet(C2cProofPopup, { order }, read)
    await reopen()
    expect(button('确认完成')).toBeUndefined()
    expect(button('订单状态加载失败，点击重试')).toBeDefined()
  })
})
