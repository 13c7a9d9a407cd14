import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { storage } from '@shell/storage'
import { http } from '@/utils/network/http'
import { openPage } from '../../../../../tests/inPage'
import IndexClassify from './IndexClassify.vue'

vi.mock('@/utils/chat/imUtil')

const tags = (ids: string) => [...ids].map(id => ({ gameTagId: id, name: id }))

it.each([
  ['stays chosen', 'xb', 'b'],
  ['gives way to the first if it is gone', 'xy', 'x'],
])("a stored tag that was tapped before the server's tags came %s", async (_name, fromServer, chosen) => {
  const { global } = await openPage()
  storage.set('data_cache:game_tags', tags('ab'))
  let arrive = () => {}
  vi.spyOn(http, 'get').mockReturnValue(
    new Promise(resolve => (arrive = () => resolve({ data: tags(fromServer) }))) as ReturnType<typeof http.get>,
  )
  const games = vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ', data: [] })
  const library = mount(IndexClassify, { global })
  await flushPromises()
  expect(games).toHaveBeenLastCalledWith(expect.any(String), { gameTagId: 'a' })

  await library.findAll('[role=tab]')[1]!.trigger('click')
  arrive()
  await flushPromises()
  expect(games).toHaveBeenLastCalledWith(expect.any(String), { gameTagId: chosen })
  expect(storage.get('data_cache:game_tags')).toEqual(tags(fromServer))
})
