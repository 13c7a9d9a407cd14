import { DOMWrapper, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { providePlugin, type WeChatPlugin } from '@shell/container'
import { toast } from '@shell/dialogs'
import { setForeground } from '@shell/pages'
import type { GamerIdentityStatus } from '@/api/authApply'
import type { EsignFormItem, EsignStatus } from '@/api/esign'
import { openPage, openUrls } from '../../tests/inPage'
import Contract from './index.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => {
  vi.useRealTimers()
  setForeground(true)
})

const STATUS = '/authApply/getGamerIdentityStatus'
const personal: EsignFormItem[] = [
  { name: '真实姓名', type: 'name-readonly', value: '周一诺' },
  { name: '身份证号', type: 'idcard-readonly', value: '990101199803070025' },
  { name: '手机号', type: 'tel-readonly', value: '13800000025' },
]
const ok = (data?: unknown) => ({ code: 'succ', data })
const pro = (fields: Partial<GamerIdentityStatus>) => ok({ isQvp: true, isSign: false, gamerType: 'GR', ...fields })
const inState = (esignStatus: EsignStatus, esignUrl = 'pages/sign') =>
  pro({
    esignInfo: {
      esignStatus,
      esignUrl,
      essOriAppId: 'gh_1',
      esignFormItemList: [...personal, { name: '微信号', type: 'text' }],
    },
  })
const failure = { code: 'busy', message: '请稍后再试' }

/** The page against a server whose `replies` the test changes as it goes. */
async function openContract(status: object) {
  const { frame, global } = await openPage('/pagesContract/index')
  vi.useFakeTimers()
  const replies: Record<string, object> = {
    [STATUS]: status,
    '/authApply/getAuthFormGames': ok([{ gameId: 1001, name: '星穹旅团' }]),
    '/gamerCenter/getGamerIdentityInfo': ok({ isSmrz: true, isConnectDw: true }),
  }
  const requests: { path: string; body: string }[] = []
  vi.stubGlobal('fetch', async (url: string, { body = '' }: { body?: string }) => {
    const path = url.replace(/^.*\/api\/v2/, '')
    requests.push({ path, body })
    return { status: 200, headers: new Headers(), text: async () => JSON.stringify(replies[path] ?? ok()) }
  })
  const launchMiniProgram = vi.fn(async () => {})
  providePlugin('wechat', { launchMiniProgram } as Partial<WeChatPlugin> as WeChatPlugin)

  const wrapper = mount(Contract, { global, attachTo: frame.firstElementChild! })
  const screen = new DOMWrapper(frame)
  const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
  await pass()

  /** Taps the last button of each name: a sheet's, if one is open. */
  async function tap(...names: string[]) {
    for (const name of names) {
      const buttons = screen.findAll('button').filter(({ element }) => !element.closest('[inert="true"], [inert=""]'))
      await buttons.findLast(one => (one.attributes('aria-label') ?? one.text()) === name)!.trigger('click')
      await pass()
    }
  }
  const sent = (path: string) => requests.filter(request => request.path === path).map(({ body }) => body)
  return { wrapper, screen, replies, launchMiniProgram, pass, tap, sent }
}

it.each([
  ['a failure', failure],
  ['a reply without data', ok()],
  ['a contract without its link', inState('PENDING', '')],
])('keeps asking after %s while a contract is prepared, and launches the signing once', async (_, hiccup) => {
  const { screen, replies, launchMiniProgram, pass, sent } = await openContract(inState('INIT'))
  replies[STATUS] = hiccup
  await pass(6000)
  expect(sent(STATUS)).toHaveLength(3)
  expect(screen.text()).toContain('合同准备中...')

  replies[STATUS] = inState('PENDING')
  await pass(9000)
  expect(launchMiniProgram.mock.calls).toEqual([[{ id: 'gh_1', type: 0, path: 'pages/sign' }]])

  replies[STATUS] = failure
  await pass(3000)
  replies[STATUS] = inState('FINISH')
  await pass(3000)
  expect(screen.text()).toContain('签约成功')
  const asked = sent(STATUS).length
  await pass(9000)
  expect(sent(STATUS)).toHaveLength(asked)
})

// A poll that misses "FAIL" finds the contract gone.
it.each(['FAIL', 'INIT_START', 'NEED_RESIGN'] as const)('a wait that ends in %s can be signed again', async end => {
  const { screen, replies, launchMiniProgram, pass, tap } = await openContract(inState('PENDING'))
  await tap('激活权益')
  replies[STATUS] = inState(end)
  await pass(3000)
  await tap('重新签约', '星穹旅团', '下一步')
  await screen.get('input').setValue('ayou')
  await tap('激活权益')
  replies[STATUS] = inState('PENDING')
  await pass(2500)
  expect(launchMiniProgram).toHaveBeenCalledTimes(2)
})

it.each(['INIT', 'PENDING'] as const)('goes on with a contract in %s whose start seemed to fail', async state => {
  const { screen, replies, launchMiniProgram, pass, tap } = await openContract(inState('INIT_START'))
  await tap('激活权益', '星穹旅团', '下一步')
  await screen.get('input').setValue('ayou')
  replies['/esign/start'] = failure
  replies[STATUS] = inState(state)
  await tap('激活权益')
  expect(screen.get('input').element.closest('[inert="true"], [inert=""]')).not.toBeNull()
  replies[STATUS] = inState('PENDING')
  await pass(4500)
  expect(launchMiniProgram).toHaveBeenCalledOnce()
})

it.each(['closed', 'left', 'in the background'])('a wait that is %s asks and launches nothing', async how => {
  const { wrapper, launchMiniProgram, pass, tap, sent } = await openContract(inState('PENDING'))
  await tap('激活权益')
  if (how === 'closed') await tap('关闭')
  else if (how === 'left') wrapper.unmount()
  else setForeground(false)
  await pass(10_000)
  expect(sent(STATUS)).toHaveLength(2)
  expect(launchMiniProgram).not.toHaveBeenCalled()
})

it('keeps what was typed over a phone call and a failed start, whose report names nobody', async () => {
  const { screen, replies, pass, tap, sent } = await openContract(inState('INIT_START'))
  await tap('激活权益', '星穹旅团', '下一步', '激活权益')
  expect(toast.title).toBe('请填写微信号')
  await screen.get('input').setValue('ayou')
  setForeground(false)
  setForeground(true)
  await pass()
  expect(sent(STATUS)).toHaveLength(2)

  replies['/esign/start'] = { code: 'error', message: '服务器开小差了' }
  await tap('激活权益')
  expect(sent('/esign/start').map(body => JSON.parse(body) as unknown)).toEqual([
    {
      templateCode: 'KTPROAGR',
      gameId: 1001,
      formList: [...personal, { name: '微信号', type: 'text', value: 'ayou' }],
    },
  ])
  expect(screen.get('input').element.value).toBe('ayou')
  const [report] = sent('/visit/reportError')
  expect(report).toContain('/esign/start')
  for (const { value } of personal) expect(report).not.toContain(value)
})

it('lets a PRO apply again after a rejection, also when a later status request has failed', async () => {
  const { replies, pass, tap } = await openContract(pro({ gamerType: 'GL', type: 'GL_DL', status: 'FAIL' }))
  replies[STATUS] = failure
  setForeground(false)
  setForeground(true)
  await pass()
  await tap('未通过', '重新申请')
  expect(openUrls().at(-1)).toBe('/pagesContract/formView?scene=GL_DL')
})
