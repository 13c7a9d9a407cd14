import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { handleBackPress, runHooks } from '@shell/pages'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { gate } from '../../../../tests/gate'
import { openPage } from '../../../../tests/inPage'
import GameSkuSet from '../gameSkuSet.vue'
import { template } from './fixtures'
import type { Offer } from './skuOffer'

vi.mock('@/components/popup/lazyPopup', async () => ({
  LazyPopup: (await import('@/components/popup/Popup.vue')).default,
}))

afterEach(() => void vi.restoreAllMocks())

async function openPrices(skuTemplateList: Offer, query = '') {
  const { page, frame, global } = await openPage(`/pagesMy/acceptOrderSet/gameSkuSet?gameId=1001${query}`)
  const reply = () => ({ data: structuredClone({ skuTemplateList }) }) as never
  const get = vi.spyOn(http, 'get').mockImplementation(() => Promise.resolve(reply()) as never)
  const post = vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' } as never)
  vi.spyOn(view, 'showToast').mockResolvedValue()
  const goBack = vi.spyOn(router, 'goBack').mockReturnValue()
  mount(GameSkuSet, { global, attachTo: page.scroller })
  await flushPromises()

  const screen = new DOMWrapper(frame)
  const live = (selector: string) =>
    screen.findAll(selector).filter(({ element }) => !element.closest('.popup[inert="true"], .popup[inert=""]'))
  /** Of controls with the same name, the one in the topmost sheet. */
  async function tap(...names: string[]) {
    for (const name of names) {
      const controls = live('button, [role=switch]')
      await controls.findLast(one => (one.attributes('aria-label') ?? one.text()) === name)!.trigger('click')
      await flushPromises()
    }
  }
  const type = (text: string) => live('input')[0]!.setValue(text)
  const slots = () => screen.findAll('li').map(card => card.findAll('dd')[3]!.text())
  async function show() {
    runHooks(page, 'show')
    await flushPromises()
  }
  return { page, screen, reply, get, post, goBack, tap, type, slots, show }
}

const fourRecommended = () => [...[1, 2, 3, 4].map(sort => template(String(sort), { sort })), template('5', {})]
const SWITCH = '设为优先推荐'

it.each([
  ['a replacement', [SWITCH, 'No.2 服务2', '确定', '保存'], '1否342'],
  ['a replacement that is switched off again', [SWITCH, 'No.2 服务2', '确定', SWITCH, '保存'], '1234否'],
  ['a replacement that is not saved', [SWITCH, 'No.2 服务2', '确定', '关闭'], '1234否'],
  ['a conflict that is closed', [SWITCH, 'No.2 服务2', '关闭', '保存'], '1234否'],
  ['a SKU taken off sale', ['关闭', '服务3', '确定取消', '编辑服务5', SWITCH, '保存', '服务3'], '12否43'],
  ['a holder switched off and on', ['关闭', '编辑服务3', SWITCH, SWITCH, '保存'], '1234否'],
])('the slots after %s', async (_, taps, expected) => {
  const { tap, slots } = await openPrices(fourRecommended())
  await tap('编辑服务5', ...taps)
  expect(slots().join('')).toBe(expected)
})

it('reloads on a show only while nothing has changed, and a late response undoes no change', async () => {
  const { get, post, reply, show, tap } = await openPrices([template('1', {}), template('2', {})])
  let respond = () => {}
  get.mockClear().mockReturnValueOnce(new Promise(resolve => (respond = () => resolve(reply()))) as never)
  await show()
  await tap('服务1')
  respond()
  await show()
  expect(get).toHaveBeenCalledOnce()

  await tap('提交配置')
  expect(post.mock.lastCall![1]).toMatchObject({ gameId: '1001', skuList: [{ skuTemplateId: '2' }] })
})

it('opens an explanation only with its text', async () => {
  const { screen, get, tap } = await openPrices([template('1')])
  get.mockRejectedValueOnce({ code: 'error.busy' }).mockResolvedValueOnce({ data: '<p>仅限首单</p>' } as never)
  await tap('服务1', '首单折扣说明')
  expect(screen.text()).not.toContain('我知道了')
  await tap('首单折扣说明')
  expect(screen.text()).toContain('仅限首单')
})

it('sends no outdated setting until it is edited', async () => {
  const outdated = template('1', { customDiscountRate: 50, customDiscountRateIsOut: true })
  const { screen, post, tap } = await openPrices([outdated], '&isUpdate=true')
  await tap('提交配置')
  expect(screen.text()).toContain('原配置内容已不适用')
  expect(post.mock.calls.map(([path]) => path)).toEqual(['/c2c/srvconf/delUpdateTips/:gameId'])

  await tap('确定', '编辑服务1', '保存', '提交配置')
  expect(post.mock.calls[1]![1]).toMatchObject({ skuList: [{ customDiscountRate: 60, price: 7.5 }] })
})

it('guards an edit until a submit succeeds, also if the reload then fails', async () => {
  const { page, screen, get, post, goBack, tap, type } = await openPrices([template('1')])
  await tap('服务1', '关闭')
  expect(screen.get('[role=checkbox]').attributes('aria-checked')).toBe('false')
  expect(handleBackPress(page)).toBe(false)

  await tap('服务1')
  await type('8.5')
  post.mockRejectedValueOnce({ code: 'error.busy' })
  await tap('保存', '提交配置')
  // The second press dismisses the warning, as a tap outside does.
  for (let press = 0; press < 3; press++) {
    expect(handleBackPress(page)).toBe(true)
    await flushPromises()
  }
  await tap('暂不退出')
  expect(goBack).not.toHaveBeenCalled()

  get.mockRejectedValue({ code: 'device_no_network' })
  const saved = gate()
  post.mockReturnValueOnce(saved.until as never)
  await tap('提交配置', '提交配置')
  expect(post).toHaveBeenCalledTimes(2)
  expect(handleBackPress(page)).toBe(false)
  saved.release()
  await flushPromises()
  expect(screen.get('li').text()).toContain('10.625V')
  expect(handleBackPress(page)).toBe(false)
})
