import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { GamerHomeInfo } from '@/api/gamerHome'
import { config } from '@/config'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { openPage } from '../../tests/inPage'
import Gamer from './gamer.vue'

vi.mock('@/utils/chat/imUtil')
const configured = { ...config }
afterEach(() => {
  vi.restoreAllMocks()
  Object.assign(config, configured)
})

const seller: GamerHomeInfo = { gamerId: '2', gamerIdentity: 'SIGN', signTitle: '签约陪练' }

async function openHome(info: GamerHomeInfo | undefined) {
  const { page, global } = await openPage('/pagesGamer/gamer?gamerId=2')
  const listed = vi.fn()
  vi.spyOn(http, 'post').mockImplementation(async (path, ...[input]) => {
    if (path !== '/post/pageQueryPosts') return { code: 'succ', data: info && { ...info } }
    listed(input)
    return { code: 'succ', data: [] }
  })
  const home = mount(Gamer, { global })
  await flushPromises()
  return { page, home, listed }
}

it.each([
  [{}, ['暂无成就', '签约陪练', '关注']],
  [{ disableTitle: true }, ['签约陪练', '关注']],
  [{ disableFollow: true }, ['暂无成就', '签约陪练']],
  [{ embedded: true }, ['暂无成就', '关注']],
])('with %j the page offers %j', async (switches, offered) => {
  Object.assign(config, switches)
  const { home } = await openHome(seller)
  const texts = home.findAll('.head-top button, .gamer-head span, .follow-button').map(one => one.text())
  expect(['暂无成就', '签约陪练', '关注'].filter(text => texts.includes(text))).toEqual(offered)
})

it('turns the status bar dark on the white screen of a missing gamer', async () => {
  const { page, home } = await openHome(undefined)
  expect(home.text()).toContain('用户不存在')
  expect(page.lightStatusBar).toBe(false)
})

it('reloads the reviews, and no other tab, when a review was saved', async () => {
  const { home, listed } = await openHome(seller)
  async function saveReview() {
    bus.emit('EVALUATE_RELEASE')
    await flushPromises()
  }
  await saveReview()
  await home.findAll('[role=tab]')[1]!.trigger('click')
  await flushPromises()
  await saveReview()
  expect(listed.mock.calls.map(([{ dataType }]) => dataType)).toEqual(['post', 'game_comment', 'game_comment'])
})
