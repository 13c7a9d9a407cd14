import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { openOutside } from '@shell/device'
import * as pages from '@shell/pages'
import { storage } from '@shell/storage'
import { entryPage, pageTable } from '@/app.config'
import { useAppStore, useUploadStore } from '@/store'
import { connectChatToSession, openRedNumListener } from '@/store/unread'
import { imUtil } from '@/utils/chat/imUtil'
import { loginRedirectUtil } from './loginRedirectUtil'
import { followOtherTabs } from './otherTabs'
import { reLogin } from './reLogin'
import { session } from './session'

vi.mock('@/utils/chat/imUtil')
pages.usePages({ table: pageTable, entry: entryPage, load: () => Promise.resolve({ render: () => null }) })
connectChatToSession()

const user = (gamerId: string) => ({ gamerId, nickName: gamerId, avatar: '', username: '138' })
const login = (gamerId: string) => {
  session.userToken(`token ${gamerId}`)
  session.userInfo(user(gamerId))
}
let reply: () => Promise<Response>

beforeEach(async () => {
  localStorage.clear()
  setActivePinia(createPinia())
  vi.mocked(imUtil.login).mockReset().mockResolvedValue(undefined)
  vi.mocked(imUtil.onMessageReceived).mockClear()
  reply = () => Promise.resolve(new Response('{"code":"succ"}'))
  vi.stubGlobal('fetch', () => reply())
  await pages.reLaunch({ url: '/pagesPost/postDetail' })
})

describe('the stored login', () => {
  it.each<[string, () => Promise<Response>, string, string | undefined]>([
    [
      'is renewed',
      () =>
        Promise.resolve(new Response(JSON.stringify({ code: 'succ', data: { accessToken: 'new', user: user('a') } }))),
      'new',
      'a',
    ],
    ['ends when the server says so', () => Promise.resolve(new Response('{"code":"login.expire"}')), '', undefined],
    ['stays without a network', () => Promise.reject(new TypeError('offline')), 'token a', 'a'],
    ['stays when the server is broken', () => Promise.resolve(new Response('', { status: 500 })), 'token a', 'a'],
  ])('%s', async (_name, respond, token, gamerId) => {
    login('a')
    reply = respond
    expect(await reLogin()).toBe(true)
    expect([
      session.userToken(),
      useAppStore().loginToken ?? '',
      session.userInfo()?.gamerId,
      useAppStore().userInfo?.gamerId,
    ]).toEqual([token, token, gamerId, gamerId])
  })

  it('leaves nothing of one gamer to the next', async () => {
    login('a')
    await vi.waitFor(() => expect(imUtil.onMessageReceived).toHaveBeenCalledTimes(1))
    const store = useAppStore()
    store.setImNum(5)
    const published = vi.fn()
    const task = useUploadStore().createTask({
      type: 'post',
      scene: 'postimg',
      params: {},
      uploadFiles: [{ filePath: 'a.png', type: 'image', uploaded: true }],
      onFinish: () => {},
    })
    login('b')
    await vi.waitFor(() => expect(imUtil.onMessageReceived).toHaveBeenCalledTimes(2))
    expect([store.messageNum, useUploadStore().getLastUploadTask, published.mock.calls.length]).toEqual([
      0,
      undefined,
      0,
    ])
    login('a')
    expect(useUploadStore().getLastUploadTask?.taskId).toBe(task.taskId)
  })

  it('reaches for the chat again on the next show when the first try failed, and registers once', async () => {
    vi.mocked(imUtil.login).mockRejectedValueOnce(new Error('refused'))
    login('a')
    const store = useAppStore()
    await vi.waitFor(() => expect(store.redNumListenerStatus).toBe(false))
    session.renewToken('renewed')
    await openRedNumListener()
    await vi.waitFor(() => expect(imUtil.onMessageReceived).toHaveBeenCalledTimes(1))
  })
})

it.each([
  ['another gamer', 'b', ['/pages/post/post']],
  ['nobody', undefined, ['/pages/post/post']],
  ['the same gamer', 'a', ['/pagesPost/postDetail']],
])('follows another tab where %s is logged in now', async (_name, gamerId, open) => {
  followOtherTabs()
  login('a')
  if (gamerId) {
    storage.set('USER_TOKEN', 'theirs')
    storage.set('USER_INFO', user(gamerId))
  } else {
    storage.remove('USER_TOKEN')
    storage.remove('USER_INFO')
  }
  dispatchEvent(new StorageEvent('storage', { key: 'USER_TOKEN' }))
  await vi.waitFor(() =>
    expect([useAppStore().loginToken, useAppStore().userInfo?.gamerId]).toEqual(
      gamerId ? ['theirs', gamerId] : [null, undefined],
    ),
  )
  await pages.enqueueNavigation(async () => {})
  await pages.enqueueNavigation(async () => {})
  expect(pages.stack.map(({ url }) => url)).toEqual(open)
})

it('goes on from a login page once another tab has logged in', async () => {
  followOtherTabs()
  await pages.navigateTo({ url: '/pagesPassport/passwordLogin' })
  loginRedirectUtil.saveSourceUrl('/pagesMy/coupon?type=2')
  storage.set('USER_TOKEN', 'theirs')
  storage.set('USER_INFO', user('a'))
  dispatchEvent(new StorageEvent('storage', { key: 'USER_TOKEN' }))
  await vi.waitFor(() => expect(pages.stack.map(({ url }) => url)).toEqual(['/pagesMy/coupon?type=2']))
})

it.each([
  'javascript:alert(1)',
  'java\nscript:alert(1)',
  '\u0001javascript:alert(1)',
  ' data:text/html,x',
  'blob:x',
  'file:///etc/passwd',
  'no address',
])('never lets %j out of the app', url => {
  expect(openOutside(url)).toBe(false)
})

it('forgets the older value of what no longer fits on the phone', () => {
  storage.set('name', 'old')
  const phone = localStorage
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => phone.getItem(key),
    removeItem: (key: string) => phone.removeItem(key),
    setItem: () => {
      throw new Error('full')
    },
  })
  storage.set('name', 'new')
  vi.stubGlobal('localStorage', phone)
  expect([storage.get('name'), phone.getItem('name')]).toEqual(['new', null])
})
