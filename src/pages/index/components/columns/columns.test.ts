import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { readTime } from '@/components/order/readTime'
import { http } from '@/utils/network/http'
import { openPage } from '../../../../../tests/inPage'
import GameConnection from './GameConnection.vue'
import GameTask from './GameTask.vue'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function openColumn(column: typeof GameTask, data?: object[]) {
  const { global } = await openPage()
  const response = Object.assign(Promise.resolve({ code: 'succ', data }), { questInstance: { abort() {} } })
  vi.spyOn(http, 'post').mockReturnValue(response)
  const shown = mount(column, { global: { ...global, stubs: { VirtualRows: true } }, props: { gameId: '1001' } })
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
