import { afterEach, expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { inScope } from '../../../../tests/inScope'
import { useReport } from './useReport'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const filled = { reason: { tipOffReasonId: '3', name: '广告' }, description: ' ', isConfirmed: true }

async function submit(query: Parameters<typeof useReport>[0], entered: object = filled) {
  const post = vi.spyOn(http, 'post').mockRejectedValue({ code: 'refused' })
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  const { result: report } = await inScope(() => useReport(query))
  Object.assign(report.form, entered)
  await report.submit()
  return { sent: post.mock.lastCall?.[1], said: toast.mock.lastCall?.[0] }
}

it.each([
  [{}, '请填写举报原因'],
  [{ reason: filled.reason }, '请填写举报内容'],
  [{ ...filled, isConfirmed: false }, '请勾选确认信息属实'],
])('sends nothing with %j', async (entered, said) => {
  expect(await submit({ gamerId: '2' }, entered)).toEqual({ sent: undefined, said })
})

it.each([
  [
    { gamerId: '2', sourceId: '9' },
    { tipoffGamerId: '2', tipoffSource: 'FW', sourceId: '' },
  ],
  [
    { type: 'PL', sourceId: '9' },
    { tipoffGamerId: null, tipoffSource: 'PL', sourceId: '9' },
  ],
])('reports %j, and explains a failure that has no message', async (query, sent) => {
  expect(await submit(query)).toMatchObject({ sent: { ...sent, description: ' ', fileImgs: [] }, said: '提交错误' })
})
