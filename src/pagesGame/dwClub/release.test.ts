import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { ClubDeclaration } from '@/api/club'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../tests/inPage'
import Release from './release.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const content = { declaration: '来玩', presidentContactImg: 'a.png', clubContactImg: 'b.png' }
const stored = (more: Partial<ClubDeclaration> = {}): ClubDeclaration => ({
  ...content,
  declarationId: '5',
  auditStatus: 'APPROVE',
  ...more,
})

async function openEditor(read: () => Promise<ClubDeclaration | undefined>, clubIds = ['1', '2'], query = '?gameId=7') {
  vi.spyOn(session, 'isLogin').mockReturnValue(true)
  const { global, frame } = await openPage(`/pagesGame/dwClub/release${query}`)
  const save = vi.fn().mockResolvedValue({ code: 'succ' })
  vi.spyOn(http, 'get').mockImplementation(async () => ({ code: 'succ', data: await read() }))
  vi.spyOn(http, 'post').mockImplementation(async (path, ...[body]) =>
    path.startsWith('/clubDeclaration/')
      ? save(path, body)
      : { code: 'succ', data: clubIds.map(clubId => ({ clubId, clubName: clubId })) },
  )
  const toast = vi.spyOn(view, 'showToast')
  const editor = mount(Release, { global })
  await flushPromises()
  const submit = () => editor.get('footer button:last-child').trigger('click').then(flushPromises)
  return { editor, frame: new DOMWrapper(frame), save, toast, submit }
}

it.each([
  ['请选择俱乐部', { declaration: '' }, []],
  ['请输入俱乐部简介', { declaration: ' \n', presidentContactImg: '' }, ['1']],
  ['请上传会长联系方式', { presidentContactImg: '', clubContactImg: '' }, ['1']],
  ['请上传俱乐部群聊', { clubContactImg: '' }, ['1']],
])('names the first thing missing: %s', async (message, missing, clubIds) => {
  const { save, toast, submit } = await openEditor(async () => stored(missing), clubIds)
  await submit()
  expect(toast).toHaveBeenLastCalledWith(message)
  expect(save).not.toHaveBeenCalled()
})

it.each(['', '?gameId=9'])('a link to no game offers neither a form nor a retry: "%s"', async query => {
  const { editor } = await openEditor(() => Promise.reject({ code: 'game.gameNotFound' }), [], query)
  expect(editor.get('.empty-view').text()).toBe('游戏不存在或已下架')
})

it('has no form until the stored declaration is read, then updates that one, once', async () => {
  const read = vi
    .fn()
    .mockRejectedValueOnce({ code: 'device_no_network' })
    .mockResolvedValue(stored({ auditStatus: 'REJECT', rejectReason: '二维码已过期' }))
  const { editor, frame, save, submit } = await openEditor(read)
  expect(editor.find('textarea').exists()).toBe(false)

  await editor.get('.empty-view button').trigger('click').then(flushPromises)
  expect(frame.text()).toContain('二维码已过期')
  await editor.get('textarea').setValue('新的')
  save.mockRejectedValueOnce({ code: 'device_no_network' })
  for (let tap = 0; tap < 3; tap++) await submit()
  const update = [
    '/clubDeclaration/updateClubDeclaration',
    { ...content, declaration: '新的', clubId: '1', declarationId: '5' },
  ]
  expect(save.mock.calls).toEqual([update, update])
})
