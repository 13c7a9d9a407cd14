import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { StoredGameComment } from '@/api/gameReview'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../tests/inPage'
import Release from './release.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@shell/device', async original => {
  const module = await original<typeof import('@shell/device')>()
  return { ...module, device: { ...module.device, brand: '松果', model: 'SG-X3' } }
})
afterEach(() => vi.restoreAllMocks())

const stored: StoredGameComment = { content: '好玩', showSrv: true, fileImgs: ['a.png'], phoneModel: '云雀 S20' }

async function openEditor(query: string, read = () => Promise.resolve(stored)) {
  vi.spyOn(session, 'isLogin').mockReturnValue(true)
  const { global } = await openPage(`/pagesGame/evaluate/release?${query}`)
  vi.spyOn(http, 'get').mockImplementation(async path => ({
    code: 'succ',
    data: path.includes('getUpdateGamePostDetail') && (await read()),
  }))
  const post = vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' })
  const editor = mount(Release, { global })
  await flushPromises()
  return {
    editor,
    post,
    save: () => editor.get('.save').trigger('click').then(flushPromises),
    saved: () => post.mock.calls.filter(([path]) => path.startsWith('/game/')).map(call => call.slice(0, 2)),
  }
}

it('sends no blank review, and keeps the text for another try after a failure', async () => {
  const toast = vi.spyOn(view, 'showToast')
  const { editor, post, save, saved } = await openEditor('gameId=7')
  await editor.get('textarea').setValue(' \n')
  await save()
  expect(toast).toHaveBeenCalledWith('请输入点评内容')

  await editor.get('textarea').setValue('好玩')
  post.mockRejectedValueOnce({ code: 'device_no_network' })
  await save()
  await editor.get('[aria-label=显示手机型号]').trigger('click')
  await save()
  await save()
  const review = { gameId: '7', content: '好玩', showSrv: false, requestId: expect.any(Number) as number }
  expect(saved()).toStrictEqual([
    ['/game/gameComment', { ...review, model: '', brand: '' }],
    ['/game/gameComment', { ...review, model: 'SG-X3', brand: '松果' }],
  ])
})

it('offers no form for a link that names neither a game nor a review', async () => {
  const { editor } = await openEditor('gameName=A')
  expect(editor.find('textarea').exists()).toBe(false)
  expect(editor.get('.save').attributes()).toHaveProperty('disabled')
})

it('saves nothing until the stored review has been read, and then edits that one', async () => {
  const read = vi.fn().mockRejectedValueOnce({ code: 'device_no_network' }).mockResolvedValue(stored)
  const { editor, save, saved } = await openEditor('gameId=7&postId=5', read)
  await save()
  expect(saved()).toEqual([])

  await editor.get('.empty-view button').trigger('click')
  await flushPromises()
  await editor.get('.review-form [aria-label^=删除]').trigger('click')
  await save()
  expect(saved()).toStrictEqual([
    [
      '/game/editGamePost',
      { postId: '5', content: '好玩', showSrv: true, model: 'SG-X3', brand: '松果', fileImgs: [] },
    ],
  ])
})
