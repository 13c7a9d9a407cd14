import { beforeEach, expect, it, vi } from 'vitest'
import { providePlugin } from '@shell/container'
import { device } from '@shell/device'
import { overlays } from '@shell/overlays'
import { storage } from '@shell/storage'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { checkUpdate, UPDATE_FLAG } from './appUpdate'

vi.mock('@/utils/chat/imUtil')

const installResources = vi.fn(async () => {})
let newest: { version?: string; wgt_version?: string }

beforeEach(() => {
  storage.remove(UPDATE_FLAG)
  vi.restoreAllMocks()
  installResources.mockReset()
  Object.assign(device, { platform: 'ios', appPlatform: 'ios' })
  providePlugin('update', { installPackage: async () => {}, installResources })
  vi.spyOn(http, 'post').mockImplementation(async () => ({ code: 'succ', data: newest }) as never)
})

/** What the user sees of a start of the app. */
async function start() {
  const open = vi.spyOn(router, 'navigateTo').mockReturnValue(undefined).mockClear()
  overlays.length = 0
  await checkUpdate().catch(() => {})
  return [...open.mock.calls.map(() => 'offer'), ...overlays.map(() => 'notice')].join()
}

it('tells of installed resources once, and of the next ones', async () => {
  newest = { wgt_version: '2' }
  installResources.mockRejectedValueOnce(new Error('no space'))
  expect([await start(), await start(), await start()]).toEqual(['', 'notice', ''])
  newest = { wgt_version: '3' }
  expect([await start(), await start()]).toEqual(['notice', ''])
  newest = { version: '3' }
  expect(await start()).toBe('offer')
})

it.each([
  ['a browser', { appPlatform: undefined }, '', ''],
  ['an app that can install nothing itself', { appPlatform: 'ios' }, 'offer', ''],
])('%s', async (_name, phone, packages, resources) => {
  Object.assign(device, phone)
  providePlugin('update', undefined)
  newest = { version: '2' }
  expect(await start()).toBe(packages)
  newest = { wgt_version: '2' }
  expect(await start()).toBe(resources)
})
