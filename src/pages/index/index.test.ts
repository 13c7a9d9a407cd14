import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { runHooks } from '@shell/pages'
import { storage } from '@shell/storage'
import type { GameInfo } from '@/api/game'
import type { GameHome } from '@/api/gameHome'
import CheckGame from '@/components/checkGame/CheckGame.vue'
import { mixConfig } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import GameTab from './index.vue'

vi.mock('@/utils/chat/imUtil')
const config = { ...mixConfig }
afterEach(() => {
  vi.restoreAllMocks()
  Object.assign(mixConfig, config)
})

const GAME = '/game/getGameInfoOfLibraryV2'
const LIBRARY = '/game/getAllLibraryGames'
const NEWS = '/daynews/getLatestThreeDaynews/:gameId'
const POSTS = '/post/pageQueryPosts'
const FOLLOW = '/game/followGame/:gameId'
const MEMBER = '/morvane/getMemberUnionCardInfo/:gameId'

const game = (gameId: string, more: Partial<GameInfo> = {}): GameInfo => ({
  gameId,
  name: `游戏${gameId}`,
  logo: 'x',
  intro: `简介${gameId}`,
  followNum: 10,
  ...more,
})
/** "home.banner" switches a module on; any other code is a column. */
function home(gameInfoVO: GameInfo, ...codes: string[]): GameHome {
  const all = codes.map(code => ({ code, name: code }))
  const children = all.filter(({ code }) => code.includes('.'))
  return { gameInfoVO, gameColumns: all.filter(one => !children.includes(one)).map(one => ({ ...one, children })) }
}

/** The tab on game 1, with a server that answers only when told to. */
async function openTab(query = '') {
  const { global, page } = await openPage(`/pages/index/index${query}`)
  storage.remove('data_cache:game:switch_game_list')
  session.userToken('t')
  const store = useAppStore()
  store.defaultGame = game('1')

  const waiting: { path: string; resolve: (reply: unknown) => void; reject: (error: unknown) => void }[] = []
  const hold = (path: string) =>
    Object.assign(new Promise((resolve, reject) => waiting.push({ path, resolve, reject })), {
      questInstance: { abort() {} },
    })
  vi.spyOn(http, 'get').mockImplementation(hold as typeof http.get)
  vi.spyOn(http, 'post').mockImplementation(hold as typeof http.post)
  const sent = (path: string) => waiting.filter(one => one.path === path)
  const take = (path: string) => waiting.splice(waiting.indexOf(sent(path)[0]!), 1)[0]!
  const then = async (_done: unknown) => void (await flushPromises())

  const tab = mount(GameTab, { global })
  const show = () => then(runHooks(page, 'show'))
  await show()
  return {
    tab,
    store,
    show,
    sent,
    /** Answers the oldest request to this path. */
    answer: (path: string, data?: unknown) => then(take(path).resolve({ code: 'succ', data })),
    refuse: (path: string, code: string) => then(take(path).reject({ code, message: code })),
    choose: (gameId: string) => then((store.defaultGame = game(gameId))),
    tap: (text: string) =>
      then(
        tab
          .findAll('button')
          .find(one => one.text() === text)!
          .element.click(),
      ),
    column: () => tab.get('[role=tab][aria-selected=true]').text(),
  }
}

it('shows nothing of a game that was left, however late its replies come', async () => {
  const { tab, answer, choose, tap, column } = await openTab()
  const withNews = (gameId: string) => home(game(gameId), 'home', 'home.information', 'quiz')
  await answer(GAME, withNews('1'))
  await tap('quiz')
  await choose('2')
  await choose('3')
  await answer(GAME, withNews('2'))
  expect(tab.get('.index-game').attributes()).toHaveProperty('inert')
  await answer(GAME, withNews('3'))
  await answer(NEWS, [{ daynewsId: '1', title: '旧闻' }])
  expect(column()).toBe('home')
  expect(tab.text()).toContain('简介3')
  expect(tab.text()).not.toContain('旧闻')
  expect(tab.get('.index-game').attributes()).not.toHaveProperty('inert')
})

it.each([
  ['error', '点击重试'],
  ['device_no_network', '刷新'],
])('"%s" keeps the shown game in a refresh, and offers a retry for another game', async (code, retry) => {
  const { tab, answer, refuse, choose, show, tap } = await openTab()
  await answer(GAME, home(game('1'), 'home'))
  await show()
  await refuse(GAME, code)
  expect(tab.text()).toContain('简介1')

  await choose('2')
  await refuse(GAME, code)
  expect(tab.text()).not.toContain('简介1')
  await tap(retry)
  await answer(GAME, { gameInfoVO: game('2') })
  expect(tab.text()).toContain('简介2')
})

it('reads only the blocks that are on, retries a failed one, and reads the reviews after a deletion', async () => {
  const { tab, answer, refuse, sent, tap } = await openTab()
  await answer(GAME, home(game('1'), 'home', 'home.information', 'home.gameComment'))
  expect([NEWS, POSTS, '/banner/getBanners'].map(path => sent(path).length)).toEqual([1, 1, 0])
  await answer(POSTS, [])
  bus.emit('update_post_delete', '7')
  expect(sent(POSTS)).toHaveLength(1)

  await refuse(NEWS, 'error')
  await tap('部分内容加载失败，点击重试')
  await answer(NEWS, [{ daynewsId: '1', title: '新闻' }])
  expect(tab.text()).toContain('新闻')
  expect(tab.text()).not.toContain('加载失败')
})

it('shows nothing below the news until these have come or failed', async () => {
  const { tab, answer, refuse } = await openTab()
  await answer(GAME, home(game('1'), 'home', 'home.information', 'home.gameComment'))
  await answer(POSTS, [])
  expect(tab.text()).not.toContain('写点评')
  await refuse(NEWS, 'error')
  expect(tab.text()).toContain('写点评')
})

it('opens on the first column of a game without a home; a tap on the shop leaves the column', async () => {
  const { answer, tap, column } = await openTab()
  await answer(GAME, home(game('1'), 'quiz', 'shop'))
  await tap('shop')
  await settled()
  expect([column(), openUrls().at(-1)]).toEqual(['quiz', '/pagesShop/shop?gameId=1'])
})

it.each<[string, GameHome | undefined, string]>([
  ['nothing', undefined, '119取消关注'],
  [
    'a refresh that already counts it',
    { gameInfoVO: game('1', { followNum: 11, hotScore: 9 }), isFollow: true },
    '119取消关注',
  ],
  ['another game', { gameInfoVO: game('2', { hotScore: 9 }) }, '109关注'],
])('a follow is sent once and counted once, with %s in between', async (_name, between, line) => {
  const { tab, answer, choose, show, sent, tap } = await openTab()
  await answer(GAME, home(game('1', { hotScore: 9 }), 'home'))
  await tap('关注')
  await tap('关注')
  expect(sent(FOLLOW)).toHaveLength(1)
  if (between) {
    await (between.gameInfoVO.gameId === '1' ? show() : choose('2'))
    await answer(GAME, between)
  }
  await answer(FOLLOW)
  expect(tab.get('.game-line').text().replace(/\s/g, '')).toBe(line)
})

it.each([
  ['关注', FOLLOW, '取消关注'],
  ['预约游戏', '/game/gameAppointment', '已预约'],
])('"%s" is not undone by a refresh that was sent before it', async (caption, path, after) => {
  const { tab, answer, show, tap } = await openTab()
  const before = () => ({ ...home(game('1'), 'home', 'home.booking'), isBooking: false })
  await answer(GAME, before())
  await show()
  await tap(caption)
  await answer(path)
  await answer(GAME, before())
  expect(tab.text()).toContain(after)
})

it('offers the switcher for a game that is gone; a choice also ends the offline view', async () => {
  const { tab, answer, refuse, choose, tap } = await openTab()
  const switcher = tab.getComponent(CheckGame)
  await refuse(GAME, 'game.gameNotFound')
  await tap('选择游戏')
  expect(switcher.props('show')).toBe(true)

  await choose('2')
  await refuse(GAME, 'device_no_network')
  switcher.vm.$emit('check', game('3'))
  await flushPromises()
  await answer(GAME, home(game('3'), 'home'))
  expect(tab.text()).toContain('简介3')
})

it("chooses a link's game once", async () => {
  const { tab, store, answer, choose } = await openTab('?gameId=2')
  const library = { groupedLibGames: [{ letter: 'Y', libraryGames: [game('2')] }] }
  await answer(LIBRARY, library)
  expect(store.defaultGame?.gameId).toBe('2')
  await choose('3')
  void tab.getComponent(CheckGame).vm.getGameList()
  await answer(LIBRARY, library)
  expect(store.defaultGame?.gameId).toBe('3')
})

it('a link with a type opens the guide page and chooses no game', async () => {
  const { store, answer } = await openTab('?type=a%26b&gameId=2')
  await answer(LIBRARY, { groupedLibGames: [{ letter: 'Y', libraryGames: [game('2')] }] })
  await settled()
  expect([store.defaultGame?.gameId, openUrls().at(-1)]).toEqual(['1', '/pagesHome/guidePage?type=a%26b'])
})

it('the member card is read at each show: unbound by its refusal, kept by any other failure', async () => {
  mixConfig.disableMv = false
  const { tab, answer, refuse, show, tap } = await openTab()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await answer(GAME, home(game('1', { operator: 'Morvane' }), 'home'))
  await refuse(MEMBER, 'error')
  expect(tab.find('.member-view').exists()).toBe(false)
  await show()
  await refuse(MEMBER, 'mv_bind_require')
  expect(tab.text()).toContain('您未绑定Morvane账号')
  await show()
  await answer(MEMBER, { isBind: true, haveBenefitCard: true, cardGiftClaimDes: '开通' })
  await show()
  await refuse(MEMBER, 'device_no_network')
  await tap('开通')
  await settled()
  expect(openUrls().at(-1)).toBe('/pagesShop/shop?gameId=1&index=1')
})
