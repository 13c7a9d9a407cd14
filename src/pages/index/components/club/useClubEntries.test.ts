import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { useAppStore } from '@/store'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../../tests/inPage'
import { useClubEntries } from './useClubEntries'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

// One page for all cases: `isLogin` stays with the store that it has read first.
const { global } = await openPage()

const replies = {
  founder: async () => ({ code: 'succ', data: [{ clubId: '1' }] }),
  member: async () => ({ code: 'succ', data: [] }),
  unbound: () => Promise.reject({ code: 'gamer.gamerNotBindDW', message: '未绑定' }),
  failure: () => Promise.reject({ code: 'busy', message: '繁忙' }),
}

function mountEntries(joinUrl: string, passes: boolean) {
  let entries!: ReturnType<typeof useClubEntries>
  function setup() {
    entries = useClubEntries({ gameId: '7', joinUrl: () => joinUrl, passesGate: async () => passes })
    return () => null
  }
  mount({ setup }, { global })
  return entries
}

it.each([
  ['isDwClubJoin', 'visitor', ['join']],
  ['isDwClubJoin', 'founder', ['prompt']],
  ['isDwClubJoin', 'member', ['join']],
  ['isDwClubJoin', 'unbound', ['join']],
  ['isDwClubJoin', 'failure', ['繁忙', 'join']],
  ['goDwclubRelease', 'founder', ['/pagesGame/dwClub/release?gameId=7']],
  ['goDwclubRelease', 'member', ['未检测到您的创始人身份']],
  ['goDwclubRelease', 'unbound', []],
  ['goDwclubRelease', 'failure', ['繁忙']],
] as const)('%s, %s: %j', async (entry, who, expected) => {
  const seen: unknown[] = []
  useAppStore().loginToken = who === 'visitor' ? null : 'token'
  vi.spyOn(http, 'post').mockImplementation(replies[who === 'visitor' ? 'founder' : who])
  vi.spyOn(view, 'showToast').mockImplementation(async text => void seen.push(text))
  vi.spyOn(router, 'navigateTo').mockImplementation(url => void seen.push(url))
  vi.spyOn(router, 'navigateDwclubJoin').mockImplementation(url => void seen.push(url))
  const entries = mountEntries('join', who !== 'unbound')

  entries[entry]()
  await flushPromises()
  if (entries.isGoClubDeclaration.value) seen.push('prompt')
  expect(seen).toEqual(expected)
})

it('a game without a join link leaves the add button free', async () => {
  useAppStore().loginToken = 'token'
  vi.spyOn(http, 'post').mockImplementation(replies.member)
  const toast = vi.spyOn(view, 'showToast')
  const entries = mountEntries('', true)
  entries.isDwClubJoin()
  await flushPromises()
  entries.goDwclubRelease()
  await flushPromises()
  expect(toast).toHaveBeenCalledWith('未检测到您的创始人身份')
})
