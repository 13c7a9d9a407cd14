/*
 * Runs `useItemAnswer` against a stubbed `http` and looks at what submitting leads to: the request
 * body, or the toast that refuses it. `open` loads one item and waits for it, because the answer's
 * fields are filled on loading and submitting does nothing before that.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { QuestItemDetail, QuestItemType, QuestSubmitRequest } from '@/api/quest'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { inScope } from '../../../../tests/inScope'
import { useItemAnswer } from './useItemAnswer'

vi.mock('@/utils/chat/imUtil')

async function open(type: QuestItemType, fields: Partial<QuestItemDetail> = {}) {
  const item = { itemId: '1', questId: '7', title: '', description: '', maxNum: 3, type, ...fields }
  vi.spyOn(http, 'get').mockResolvedValue({ data: item } as never)
  // Reset for each item, because `submit` reads the first recorded call, and one left by an
  // earlier case would be taken for this one.
  const post = vi
    .spyOn(http, 'post')
    .mockReset()
    .mockResolvedValue({ code: 'succ' } as never)
  const toast = vi.spyOn(view, 'showToast').mockReset().mockResolvedValue(undefined)
  const { result: answer } = await inScope(() => useItemAnswer('1'))
  await flushPromises()
  return {
    answer,
    /** What was sent, or else the toast that says why not. */
    async submit() {
      answer.submit()
      await flushPromises()
      // The request goes before the toast, so a second submit that succeeds is seen despite the
      // first one's toast.
      return (post.mock.calls[0]?.[1] as QuestSubmitRequest | undefined) ?? toast.mock.calls[0]?.[0]
    },
  }
}
const file = (name: string) => ({ fileName: name, fileId: name, fileUrl: name })

it.each<[QuestItemType, Partial<QuestItemDetail>, string]>([
  ['TXT', {}, '请填写说明'],
  ['IMG', { minNum: 2, itemsContentVos: [file('a')] }, '请上传至少2张图片'],
  ['RADIO', {}, '请完成选择'],
])('%s with %o is incomplete', async (type, fields, reason) => {
  const { submit } = await open(type, fields)
  expect(await submit()).toBe(reason)
})

// For RADIO the last tap wins. For MUCH a second tap on B takes it back, which leaves A and C.
it.each<[QuestItemType, string, string]>([
  ['RADIO', 'BA', 'A'],
  ['MUCH', 'ABCB', 'AC'],
])('%s: taps on %s choose %s', async (type, taps, chosen) => {
  const optionContentVos = [...'ABC'].map(option => ({ option, txt: '', isChecked: false }))
  const { answer, submit } = await open(type, { optionContentVos })
  for (const tap of taps) answer.choose(answer.options.find(({ option }) => option === tap)!)
  expect(await submit()).toMatchObject({ optionContents: [...chosen].map(option => ({ option })) })
})

it('waits for an upload, and sends what is there without one that failed', async () => {
  const { answer, submit } = await open('FILE', { minNum: 1, itemsContentVos: [file('a')] })
  // Neither `value` nor `errMsg`, which is what counts as still uploading.
  answer.files.push({ name: 'b', url: '' })
  expect(await submit()).toBe('文件上传中~')
  // The error ends the waiting. The entry still has no `value`, so it isn't sent, and file a alone
  // meets the minimum of 1.
  answer.files[1]!.errMsg = '上传失败'
  expect(await submit()).toMatchObject({ fileContents: [file('a')] })
})
