import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import { useAppStore, useUploadStore } from '@/store'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { readTime } from '@/utils/time/readTime'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../../tests/inPage'
import GameConnection from './GameConnection.vue'
import GamePost from './GamePost.vue'
import GameTask from './GameTask.vue'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function openColumn(column: Component, data?: object[], props = {}) {
  const { global } = await openPage()
  const response = Object.assign(Promise.resolve({ code: 'succ', data }), { questInstance: { abort() {} } })
  vi.spyOn(http, 'post').mockReturnValue(response)
  const shown = mount(column, {
    global: { ...global, stubs: { VirtualRows: true } },
    props: { gameId: '1001', ...props },
  })
  await flushPromises()
  return shown
}

it('a quest that is scrolled into view later counts from its arrival', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: 1000 })
  const quest = { questId: '1', claimEndDt: 60 }
  await openColumn(GameTask, [quest])
  vi.setSystemTime(21_000)
  expect(readTime(quest)).toBe(1000)
})

it('a duty list without data is a failure with a retry', async () => {
  expect((await openColumn(GameConnection)).text()).toContain('点击重试')
})

it('no second post is started while one is being published', async () => {
  const column = await openColumn(GamePost, [], { dataType: 'post' })
  useAppStore().loginToken = 'token'
  const upload = useUploadStore()
  upload.createTask({ uploadFiles: [], scene: 'postimg', type: 'image', params: {}, onFinish() {} })
  const [toast, move] = [vi.spyOn(view, 'showToast'), vi.spyOn(router, 'navigateTo').mockImplementation(() => {})]
  await column.get('.publish-button').trigger('click')
  expect([toast.mock.calls, move.mock.calls]).toEqual([[['正在发布中，请稍后再试']], []])

  upload.uploadTask[0]!.isPublish = true
  await column.get('.publish-button').trigger('click')
  expect(move).toHaveBeenCalledWith('/pagesPost/releasePage?gameId=1001')
})
