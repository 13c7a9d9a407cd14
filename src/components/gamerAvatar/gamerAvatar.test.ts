import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { config } from '@/config'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import GamerAvatar from './GamerAvatar.vue'
import { avatarAddress } from './useAvatar'

vi.mock('@/utils/chat/imUtil')

const DEFAULT_AVATAR = '/static/app-plus/img/default_avatar.jpg'
const TAKEN_DOWN = '/static/app-plus/img/img_breach2.png'

let global: Awaited<ReturnType<typeof openPage>>['global']
beforeEach(async () => {
  localStorage.clear()
  ;({ global } = await openPage())
})

it.each([
  [null, DEFAULT_AVATAR],
  ['', DEFAULT_AVATAR],
  ['a/b.png', `${config.imgUrl}a/b.png/avatarthumbnail`],
  [`${config.imgUrl}b.png`, `${config.imgUrl}b.png/avatarthumbnail`],
  ['https://other.test/b.png', 'https://other.test/b.png'],
  ['/static/b.png', '/static/b.png'],
  ['data:image/png;base64,x', 'data:image/png;base64,x'],
])('resolves %s', (src, address) => expect(avatarAddress(src)).toBe(address))

describe('a picture that does not load', () => {
  const avatar = (src: string) => mount(GamerAvatar, { props: { src }, global })
  const shown = (wrapper: ReturnType<typeof avatar>) => wrapper.get('img').attributes('src')
  const fail = async (wrapper: ReturnType<typeof avatar>) => {
    await wrapper.get('img').trigger('error')
    await flushPromises()
  }

  it.each<[string, () => Promise<unknown>, string, number]>([
    ['taken.png', () => Promise.resolve({ data: true }), TAKEN_DOWN, 1],
    ['lost.png', () => Promise.resolve({ data: false }), DEFAULT_AVATAR, 1],
    ['offline.png', () => Promise.reject(new Error('offline')), DEFAULT_AVATAR, 1],
    ['/packaged.png', () => Promise.resolve({ data: true }), DEFAULT_AVATAR, 0],
  ])('%s', async (src, respond, picture, checks) => {
    const post = vi.spyOn(http, 'post').mockImplementation(respond as never)
    const wrapper = avatar(src)
    await fail(wrapper)
    await fail(wrapper)
    expect(shown(wrapper)).toBe(picture)
    expect(post.mock.calls).toEqual(checks ? [['/ugc/image/check', { imgUrl: src }, { showToast: false }]] : [])
    post.mockRestore()
  })

  it('is ignored when the source changes during the takedown check', async () => {
    let respond = (_: object) => {}
    const post = vi.spyOn(http, 'post').mockImplementation(
      (() =>
        new Promise(done => {
          respond = done
        })) as never,
    )
    const wrapper = avatar('old.png')
    await fail(wrapper)
    await wrapper.setProps({ src: '/new.png' })
    respond({ data: true })
    await flushPromises()
    expect(shown(wrapper)).toBe('/new.png')
    post.mockRestore()
  })
})

it.each([
  ['', false, [], 1],
  ['3', true, ['/pagesGamer/gamer?gamerId=3'], 0],
  ['3', false, [], 0],
])('tapped as gamer "%s", logged in: %s', async (gamerId, loggedIn, pages, taps) => {
  if (loggedIn) session.userToken('t')
  const card = vi.fn()
  const wrapper = mount(() => h('div', { onClick: card }, h(GamerAvatar, { gamerId })), { global })
  await wrapper.get('.gamer-avatar').trigger('click')
  await settled()
  expect(openUrls().slice(1)).toEqual(pages)
  expect(card).toHaveBeenCalledTimes(taps)
})
