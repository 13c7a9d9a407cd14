import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { navigateTo, setForeground } from '@shell/pages'
import { storage } from '@shell/storage'
import type { AcceptOrderGame } from '@/api/acceptOrder'
import { useAppStore } from '@/store/app'
import { imUtil } from '@/utils/chat/imUtil'
import { playVoice } from '@/utils/media/playVoice'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage, openUrls } from '../../../tests/inPage'
import { gate } from '../../../tests/gate'
import AcceptOrderSet from './acceptOrderSet.vue'
import AcceptOrderSetC2c from './acceptOrderSetC2c.vue'

vi.mock('@/utils/media/playVoice')
vi.mock('@/components/popup/lazyPopup', async () => ({
  LazyPopup: (await import('@/components/popup/Popup.vue')).default,
}))

const STOP = '接单中，请等待平台通知 …'
const REFUSED = { code: 'param.error', message: '不行' }

/** A game with the products "<id>1" and "<id>2". */
const game = (gameId: string, ...chosen: string[]): AcceptOrderGame => ({
  gameId,
  gameName: `游戏${gameId}`,
  gameLogo: '',
  isAccept: chosen.length > 0,
  productNum: 1,
  productInfos: [`${gameId}1`, `${gameId}2`].map(id => ({
    productId: id,
    productName: id,
    isAccept: chosen.includes(id),
  })),
})
const tabs = (isOpen: boolean) => ({ showC2C: { isShow: true, isOpen }, showB2C: { isShow: true, isOpen } })
const pricedGame = { gameId: '1', name: '星&穹', logo: '', confSkuNum: 1, skuTemplateNum: 2, isConfOut: true }
const profile = { signature: 's', sex: 'F', coverImg: 'c', voiceFile: 'v', backgroundImgs: ['b'], skillImgs: ['s'] }

/** `replies` and `posts` go by the last segment of a path. An Error as a reply fails the request. */
async function openDesk(changes: Record<string, unknown> = {}, component: Component = AcceptOrderSet) {
  const { frame, global } = await openPage('/pagesMy/acceptOrderSet/acceptOrderSet')
  vi.useFakeTimers()
  const replies: Record<string, unknown> = {
    visible: tabs(false),
    getAcceptOrderConfigDetail: { acceptOrderGames: [game('a'), game('b')] },
    getAcceptingOrderIntro: { introImg: 'guide.png', availableNextTime: 3 },
    getGamerBaseInfoForMyInfoPage: { ...profile, gamerTagList: [{}] },
    gamerSkus: { confSkuList: [pricedGame] },
    ...changes,
  }
  const nameOf = (path: string) => path.split('/').at(-1)!
  async function answer(path: string) {
    const reply = await replies[nameOf(path)]
    if (reply instanceof Error) throw reply
    return { code: 'succ', data: structuredClone(reply) }
  }
  const posts: unknown[][] = []
  vi.spyOn(http, 'get').mockImplementation(answer as never)
  vi.spyOn(http, 'post').mockImplementation(((path: string, input?: object) => {
    if (!path.includes('visit')) posts.push(input ? [nameOf(path), input] : [nameOf(path)])
    return answer(path)
  }) as never)
  const toast = vi.spyOn(view, 'showToast').mockResolvedValue()
  setForeground(false) // the page is shown after it has rendered
  const wrapper = mount(component, { global, attachTo: frame.firstElementChild! })
  setForeground(true)

  const screen = new DOMWrapper(frame)
  const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms).then(flushPromises)
  const control = (name: string) =>
    screen.findAll('button, [role=switch]').find(one => (one.attributes('aria-label') ?? one.text()).startsWith(name))!
  async function tap(...names: string[]) {
    for (const name of names) await control(name).trigger('click').then(flushPromises)
  }
  async function phoneCall(ms = 0) {
    setForeground(false)
    await wait(ms)
    setForeground(true)
    await wait()
  }
  const dialog = () =>
    screen
      .findAll('[role=dialog]')
      .flatMap(one => (one.isVisible() ? one.text() : []))
      .join()
  const isOn = (name: string) => control(name).attributes('aria-checked') === 'true'
  await wait()
  return { wrapper, screen, replies, posts, toast, control, tap, wait, phoneCall, dialog, isOn }
}
const failure = (fields: object = REFUSED) => Object.assign(new Error(), fields)

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  localStorage.clear()
})

test('only a first visit ticks a viewed game by itself, and ticks outlast a tab change and a phone call', async () => {
  const { tap, phoneCall, posts, isOn } = await openDesk()
  await tap('平台派单', 'a2', '自由接单')
  await phoneCall()
  await tap('平台派单', '游戏b')
  expect(isOn('b1')).toBe(false)
  await tap('全选', 'b1', '开始接单')
  expect(posts).toEqual([['configureAcceptingOrders', { acceptGames: ['a', 'b'], acceptProducts: ['a1', 'b2'] }]])
})

test('readiness is that of the tab in view', async () => {
  const { tap, posts } = await openDesk()
  await tap('平台派单', '全选', '开始接单')
  expect(posts).toEqual([])
  await tap('自由接单', '开始接单')
  expect(posts).toEqual([['openC2c']])
})

test('nothing that is on offer changes while orders are taken', async () => {
  const { tap, wait, posts, toast, dialog, isOn } = await openDesk({ visible: tabs(true) })
  await tap('添加游戏', '星&穹', '参与平台折扣活动', '平台派单', '全选', 'a1')
  await wait(1000)
  expect(toast.mock.calls).toEqual(Array(5).fill(['当前已开启接单，请先关闭后再操作']))
  expect([posts, dialog(), isOn('a1'), openUrls().length]).toEqual([[], '', false, 1])
})

test.each([
  ['no tags', { getGamerBaseInfoForMyInfoPage: { ...profile, gamerTagList: [] } }, '个人资料未完善'],
  ['a response without a profile', { getGamerBaseInfoForMyInfoPage: null }, '个人资料未完善'],
  ['a profile that the server misses', { openC2c: failure({ code: 'stdsrv.x.profile_is_missing' }) }, '个人资料未完善'],
  ['an outdated contract', { openC2c: failure({ code: 'esign.need_resign' }) }, '请重新签约'],
  ['a profile that could not be read', { getGamerBaseInfoForMyInfoPage: failure() }, /^$/],
])('%s holds a start back', async (_why, replies, question) => {
  const { tap, dialog, control } = await openDesk(replies)
  await tap('开始接单')
  expect(dialog()).toMatch(question)
  expect(control(STOP)).toBeUndefined()
})

test.each([
  ['开始接单', 'getGamerBaseInfoForMyInfoPage'],
  ['接单介绍', 'getAcceptingOrderIntro'],
])('a tap on %s says why %s failed', async (name, path) => {
  const { tap, toast } = await openDesk({ [path]: failure() })
  expect(toast).not.toHaveBeenCalled()
  await tap(name)
  expect(toast.mock.calls).toEqual([['不行']])
})

test('the tip about editing comes once, when the profile has been completed', async () => {
  storage.set('is_show_complete_info', true)
  const { tap, wait, phoneCall, dialog, replies } = await openDesk({ getGamerBaseInfoForMyInfoPage: profile })
  expect(dialog()).toBe('')
  replies.getGamerBaseInfoForMyInfoPage = { ...profile, gamerTagList: [{}] }
  await phoneCall()
  expect(dialog()).toContain('若以后需要修改资料')
  await tap('确定')
  await phoneCall()
  await wait(500)
  expect(dialog()).toBe('')
})

test('the guide waits in full on each opening, also through a phone call, and then starts', async () => {
  const { tap, wait, phoneCall, posts, control } = await openDesk({ getAcceptOrderConfigDetail: { isShowIntro: true } })
  await tap('开始接单')
  await wait(2000)
  await tap('关闭', '开始接单', '确定(3s)')
  await phoneCall(2000)
  expect([control('确定').text(), posts]).toEqual(['确定(1s)', []])
  await wait(1100)
  await tap('确定')
  expect(posts).toEqual([['closeShowIntro'], ['openC2c']])
})

test('a seller who has read the guide starts without waiting for it', async () => {
  const { tap, posts } = await openDesk({ getAcceptingOrderIntro: gate().until })
  await tap('开始接单')
  expect(posts).toEqual([['openC2c']])
})

test('failed tab states offer a retry and are read again on show; a start counts even if the next read fails', async () => {
  const { screen, replies, phoneCall, tap, control, posts } = await openDesk({ visible: failure() })
  expect(screen.text()).toContain('点击重试')
  replies.visible = tabs(false)
  await phoneCall()
  replies.visible = failure()
  await tap('开始接单')
  expect(control(STOP)).toBeDefined()
  expect(posts).toEqual([['openC2c']])
})

test('dispatch that was switched on elsewhere shows the saved services, not the unsaved ticks', async () => {
  const { tap, replies, phoneCall, isOn } = await openDesk()
  await tap('平台派单')
  Object.assign(replies, { visible: tabs(true), getAcceptOrderConfigDetail: { acceptOrderGames: [game('a', 'a2')] } })
  await phoneCall()
  expect([isOn('a1'), isOn('a2')]).toEqual([false, true])
})

test('a tick made during a slow start gives way to the services that were saved', async () => {
  const { until, release } = gate()
  const { tap, wait, replies, isOn } = await openDesk({ configureAcceptingOrders: until })
  await tap('平台派单', 'a1', '开始接单', 'a1')
  Object.assign(replies, { visible: tabs(true), getAcceptOrderConfigDetail: { acceptOrderGames: [game('a', 'a2')] } })
  release()
  await wait()
  expect([isOn('a1'), isOn('a2')]).toEqual([false, true])
})

test('the discount switch sends its last value, falls back to the confirmed one, and outlives the page', async () => {
  const SWITCH = '参与平台折扣活动'
  const { tap, wait, posts, replies, isOn, wrapper } = await openDesk()
  await tap(SWITCH, SWITCH, SWITCH)
  await wait(300)
  replies.changeGamerJoinedDiscountActivity = failure()
  for (const taps of [[SWITCH], [SWITCH, SWITCH]]) {
    await tap(...taps)
    await wait(300)
    expect(isOn(SWITCH)).toBe(true)
  }
  await tap(SWITCH)
  wrapper.unmount()
  await wait(300)
  expect(posts.map(([, input]) => input)).toEqual(
    [true, false, true, false].map(isJoinedDiscountActivity => ({ isJoinedDiscountActivity })),
  )
})

test('update tips are text, and their sheet closes even if the server takes no note', async () => {
  const gamerSkus = { tipsList: ['<b>甲</b>', '乙'] }
  const { tap, wait, dialog, posts } = await openDesk({ gamerSkus, closeUpdateTips: failure() })
  expect(dialog()).toContain('你的账户下1、<b>甲</b>2、乙若有问题')
  await tap('我知道了')
  await wait(500)
  expect([dialog(), posts]).toEqual(['', [['closeUpdateTips']]])
})

test('the notice shows the newest order, and only its replacement closes it', async () => {
  const { wait, dialog, toast } = await openDesk()
  const openChat = vi.spyOn(imUtil, 'openSrvChat').mockReturnValue()
  function push(kind: string, imGroupId: string) {
    useAppStore().setConversationPush({ businessID: `stdsrv_${kind}`, imGroupId, srvName: imGroupId, countDownSec: 5 })
    return wait(500)
  }
  await push('new_order', 'first')
  await push('new_order', 'second')
  await push('qvp_replaced', 'first')
  expect(dialog()).toContain('second')
  expect(playVoice).toHaveBeenCalledTimes(2)
  await push('qvp_replaced', 'second')
  await wait(6000)
  expect([dialog(), toast.mock.calls, openChat.mock.calls]).toEqual(['', [['订单已替换vez']], []])

  await push('new_order', 'third')
  await wait(6000)
  expect(openChat.mock.calls).toEqual([['third']])
})

test('a notice whose time ends under another page waits there', async () => {
  const { wait, dialog } = await openDesk()
  const openChat = vi.spyOn(imUtil, 'openSrvChat').mockReturnValue()
  useAppStore().setConversationPush({ businessID: 'stdsrv_new_order', imGroupId: 'g', countDownSec: 5 })
  await navigateTo({ url: '/pagesMy/acceptOrderIntro' })
  await wait(6000)
  expect(openChat).not.toHaveBeenCalled()
  expect(dialog()).toContain('进入服务群')
})

test('the page without tabs names outdated games, and switches dispatch', async () => {
  const { tap, wait, dialog, posts } = await openDesk({}, AcceptOrderSetC2c)
  expect(dialog()).toContain('【星&穹】下有配置更新')
  await tap('我知道了', '开始接单')
  await wait(500)
  await tap(STOP)
  expect(posts).toEqual([
    ['configureAcceptingOrders', { acceptGames: ['a'], acceptProducts: ['a1', 'a2'] }],
    ['stopAcceptingOrders'],
  ])
})
