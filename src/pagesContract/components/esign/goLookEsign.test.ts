// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { container } from '@shell/container'
import { view } from '@/utils/ui/viewUtil'
import { goLookEsign } from './goLookEsign'

vi.mock('@/mixins/basics', () => ({ addImgPrefix: (key: string) => `/res/${key}` }))
vi.mock('@/utils/ui/viewUtil', () => ({ view: { showToast: vi.fn() } }))

it.each([
  ['a PDF', async () => new Response('%PDF-1.4'), undefined],
  ['a web page', async () => new Response('<script></script>'), '打开失败，请检查网络或PDF链接'],
  ['a missing file', async () => new Response('%PDF-', { status: 404 }), '下载失败'],
  ['no response', () => Promise.reject(new TypeError('offline')), '网络异常，请重试'],
])('the signed contract is %s', async (_, respond, text) => {
  vi.stubGlobal('location', { href: 'https://veltorix.test/' })
  vi.stubGlobal('fetch', respond)
  const openDocument = (container.openDocument = vi.fn(async () => {}))
  const toast = vi.mocked(view.showToast).mockClear()
  await goLookEsign('contract.pdf')
  expect(toast.mock.lastCall?.[0]).toBe(text)
  expect(openDocument).toHaveBeenCalledTimes(text ? 0 : 1)
})
