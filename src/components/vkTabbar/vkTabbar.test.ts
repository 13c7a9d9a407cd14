import { mount } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { mixConfig } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { installLoginGuard } from '@/utils/session/loginGuard'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import MessageIcon from '../messageIcon/MessageIcon.vue'
import VkTabbar from './vkTabbar.vue'

vi.mock('@/utils/chat/imUtil')
installLoginGuard()

let global: Awaited<ReturnType<typeof openPage>>['global']
beforeEach(async () => {
  localStorage.clear()
  ;({ global } = await openPage('/pages/post/post'))
})
const bar = (current: 'post' | 'game' = 'post') => mount(VkTabbar, { props: { current }, global })
type Bar = ReturnType<typeof bar>
const tab = (wrapper: Bar, label: string) =>
  wrapper.findAll('button, .tabbar-alliance').find(one => one.text().includes(label))!

describe('a tap', () => {
  it.each([
    ['首页', ['/pages/post/post'], { closeFristCheckBox: [[]], checkTabbar: [['post']] }],
    ['消息', ['/pages/message/message'], { closeFristCheckBox: [[]] }],
    [
      '我的',
      ['/pages/post/post', '/pagesPassport/index?returnUrl=%2Fpages%2Fmine%2Fmine'],
      { closeFristCheckBox: [[]] },
    ],
    ['联盟', ['/pages/post/post'], {}],
  ])('on %s', async (label, open, events) => {
    const wrapper = bar()
    await tab(wrapper, label).trigger('click')
    await settled()
    await settled()
    expect(openUrls()).toEqual(open)
    const { click: _, ...own } = wrapper.emitted()
    expect(own).toEqual(events)
  })
})

it.each(['game', 'post'] as const)(
  'opens the game switcher on a long press, on the game tab only (%s)',
  async current => {
    vi.useFakeTimers()
    const wrapper = bar(current)
    const game = tab(wrapper, '专区')
    await game.trigger('pointerdown')
    vi.advanceTimersByTime(400)
    await game.trigger('pointerup')
    await game.trigger('click')
    vi.useRealTimers()
    expect(wrapper.emitted('checkGame')).toEqual(current === 'game' ? [['longtap']] : undefined)
    expect(wrapper.emitted('closeFristCheckBox')).toBeUndefined()
  },
)

it.each([
  [0, '', ''],
  [7, '7', '7'],
  [150, '99', '99+'],
])('shows %i unread messages', (count, badge, icon) => {
  useAppStore().setImNum(count)
  expect(tab(bar(), '消息').text()).toBe(`${badge}消息`)
  expect(mount(MessageIcon, { global }).text()).toBe(icon)
  expect(mount(MessageIcon, { props: { isNum: true }, global }).text()).toBe(icon)
})

it('takes the game of the user when none is chosen', () => {
  session.userInfo({
    gamerId: '1',
    nickName: '',
    avatar: '',
    username: '',
    gameInfo: { gameId: '5', name: '星海', logo: 'x' },
  })
  expect(tab(bar(), '星海').exists()).toBe(true)
})

it('is not there when the edition has no tab bar', () => {
  mixConfig.disableTabbar = true
  expect(bar().find('*').exists()).toBe(false)
  mixConfig.disableTabbar = false
})
