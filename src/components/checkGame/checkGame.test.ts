import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { device } from '@shell/device'
import { toast } from '@shell/dialogs'
import type { GameInfo, SwitchGameList } from '@/api/game'
import { http } from '@/utils/network/http'
import { OTHER_LOGIN } from '@/utils/network/readError'
import { cache } from '@/utils/storage/cache'
import { gameListCache } from '@/utils/storage/gameListCache'
import { session } from '@/utils/session/session'
import { openPage } from '../../../tests/inPage'
import CheckGameTwo from '../checkGameTwo/CheckGameTwo.vue'
import CheckGame from './CheckGame.vue'
import { addRecentGame, recentGames } from './recentGames'

vi.mock('@/utils/chat/imUtil')

const game = (gameId: string): GameInfo => ({ gameId, name: `游戏${gameId}`, logo: 'x' })
const games = (ids: string) => [...ids].map(game)
const ids = (list: GameInfo[]) => list.map(({ gameId }) => gameId).join('')

let place: Awaited<ReturnType<typeof openPage>>
beforeEach(async () => {
  vi.restoreAllMocks()
  cache.remove('visitedLibGames')
  place = await openPage()
})
const names = () => [...place.frame.querySelectorAll('button')].map(button => button.textContent)
const tap = (text: string) =>
  [...place.frame.querySelectorAll('button')].find(button => button.textContent!.includes(text))!.click()

describe('recent games', () => {
  it.each([
    ['a new one comes first', 'abc', 'x', 'xabc'],
    ['one that is there moves', 'abc', 'c', 'cab'],
    ['the eleventh drops the oldest', 'abcdefghij', 'x', 'xabcdefghi'],
  ])('%s', (_name, shown, picked, list) => {
    expect(ids(addRecentGame(game(picked), games(shown)))).toBe(list)
    expect(ids(recentGames([], []))).toBe(list)
  })
  it('come from the server first, then from the phone, else they stay', () => {
    expect(ids(recentGames(undefined, games('s')))).toBe('s')
    cache.set('visitedLibGames', games('p'))
    expect(ids(recentGames([], games('s')))).toBe('p')
    expect(ids(recentGames(games('n'), games('s')))).toBe('n')
  })
})

describe('the switcher', () => {
  const list: SwitchGameList = {
    visitedLibGames: [],
    recommendLibGames: games('r'),
    groupedLibGames: [{ letter: 'A', libraryGames: games('ab') }],
  }
  async function open(queryGameId?: string) {
    let arrive: (list: SwitchGameList) => void = () => {}
    vi.spyOn(gameListCache, 'syncSwitchGameList').mockImplementation(async (onList, onOffline) => {
      arrive = onList
      onList(list)
      onOffline?.()
      return true
    })
    const wrapper = mount(CheckGame, { props: { show: true, queryGameId }, global: place.global })
    await flushPromises()
    return { wrapper, arrive }
  }

  it('emits the pick and remembers it', async () => {
    const { wrapper } = await open()
    tap('游戏b')
    await flushPromises()
    expect(wrapper.emitted()).toMatchObject({ error: [[]], check: [[game('b')]], close: [[]] })
    expect(names().slice(1, 3)).toEqual(['游戏b', '游戏r'])
  })

  it('picks the game in the query from every list, and ignores a superseded list', async () => {
    const { wrapper, arrive } = await open('b')
    expect(wrapper.emitted('check')).toEqual([[game('b')]])
    wrapper.vm.getGameList()
    arrive(list)
    expect(wrapper.emitted('check')).toHaveLength(2)
  })

  it("forgets the last user's history, also when their list arrives late", async () => {
    session.userToken('t')
    const { arrive } = await open()
    tap('游戏b')
    session.clearTicket()
    arrive({ ...list, visitedLibGames: games('z') })
    await flushPromises()
    expect(names()[1]).toBe('游戏r')
    tap('游戏a')
    expect(ids(cache.get('visitedLibGames')!)).toBe('a')
  })

  it('loads the library also when the login ends meanwhile', async () => {
    vi.spyOn(http, 'get').mockRejectedValueOnce(OTHER_LOGIN).mockResolvedValueOnce({ code: 'succ', data: list })
    mount(CheckGame, { props: { show: true }, global: place.global })
    await flushPromises()
    expect(names()).toContain('游戏r')
  })

  it('offers another try when there is nothing to show', async () => {
    const request = vi.spyOn(gameListCache, 'syncSwitchGameList').mockResolvedValue(false)
    mount(CheckGame, { props: { show: true }, global: place.global })
    expect(place.frame.textContent).toContain('正在加载')
    await flushPromises()
    tap('点击重试')
    expect(request).toHaveBeenCalledTimes(2)
  })

  it.each([
    ['ios', false, 0],
    ['ios', true, 1],
    ['android', false, 1],
  ] as const)('opened by a long press, on %s, finger down again: %s', async (platform, again, picks) => {
    device.platform = platform
    const { wrapper } = await open()
    wrapper.vm.isLongTap = true
    if (again) place.frame.querySelector('.switcher')!.dispatchEvent(new Event('pointerdown'))
    tap('游戏a')
    expect(wrapper.emitted('check') ?? []).toHaveLength(picks)
  })
})

describe('the small picker', () => {
  const zones = [
    { zoneName: '一区', logoImg: 'x' },
    { zoneName: '二区', logoImg: 'x' },
  ]
  it('emits a tapped zone, then close', async () => {
    const wrapper = mount(CheckGameTwo, { props: { show: true, gameList: zones }, global: place.global })
    await flushPromises()
    tap('二区')
    expect(wrapper.emitted()).toEqual({ check: [[zones[1]]], close: [[]] })
  })
  it('marks one zone, though none has an id', async () => {
    mount(CheckGameTwo, { props: { show: true, isActivateBenefits: true, gameList: zones }, global: place.global })
    await flushPromises()
    tap('二区')
    await flushPromises()
    expect([...place.frame.querySelectorAll('.marked')].map(one => one.textContent)).toEqual(['二区'])
  })
  it('waits for the button when the choice unlocks something', async () => {
    const wrapper = mount(CheckGameTwo, {
      props: { show: true, isActivateBenefits: true, gameList: games('ab') },
      global: place.global,
    })
    await flushPromises()
    tap('下一步')
    expect(toast.title).toBe('请选择游戏~')
    tap('游戏a')
    expect(wrapper.emitted()).toEqual({})
    await wrapper.setProps({ show: false })
    await wrapper.setProps({ show: true })
    tap('下一步')
    expect(wrapper.emitted()).toEqual({ check: [[game('a')]], close: [[]] })
  })
})
