import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../tests/inPage'
import ReasonPicker from './ReasonPicker.vue'
import type { LoadReasons } from './useReasonChoice'

afterEach(() => void vi.restoreAllMocks())

async function openPicker(load: LoadReasons) {
  const { global, frame } = await openPage()
  const picker = mount(ReasonPicker, { global, props: { show: true, title: '申诉原因', otherLimit: 50, load } })
  await flushPromises()
  const sheet = new DOMWrapper(frame)
  const rows = () => sheet.findAll('[role=radio]')
  return { picker, sheet, rows, options: () => rows().map(row => row.text()) }
}

it.each([
  { row: 1, typed: '', reason: undefined },
  { row: 1, typed: '  ', reason: '其他' },
  { row: 1, typed: ' 掉线 ', reason: '掉线' },
  { row: 2, typed: '掉线', reason: '态度差' },
])('row $row after typing $typed for "其他" confirms $reason', async ({ row, typed, reason }) => {
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  const { picker, sheet, rows, options } = await openPicker(async () => ({ data: ['未完成', '其他', '态度差'] }))
  expect(options()).toEqual(['未完成', '其他', '态度差'])
  await rows()[1]!.trigger('click')
  await sheet.get('textarea').setValue(typed)
  await rows()[row]!.trigger('click')
  await sheet.get('footer button').trigger('click')
  expect(picker.emitted('confirm')).toEqual(reason && [[reason]])
  expect(toast.mock.calls).toEqual(reason ? [] : [['请输入申诉原因~']])
})

it('offers "其他" while the list is missing, and asks again at each opening until it is there', async () => {
  const load = vi
    .fn<LoadReasons>()
    .mockRejectedValueOnce({ code: 'device_no_network' })
    .mockResolvedValueOnce({ data: [] })
    .mockResolvedValue({ data: ['未完成'] })
  const { picker, options } = await openPicker(load)
  for (const expected of [['其他'], ['其他'], ['未完成', '其他']]) {
    expect(options()).toEqual(expected)
    await picker.setProps({ show: false })
    await picker.setProps({ show: true })
    await flushPromises()
  }
  expect(load).toHaveBeenCalledTimes(3)
})
