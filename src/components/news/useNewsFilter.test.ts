import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { DaynewsFilter } from '@/api/daynews'
import { http } from '@/utils/network/http'
import { ALL_GAMES, useNewsFilter } from './useNewsFilter'

vi.mock('@/utils/chat/imUtil')

/** Settles the request for a game's categories. */
let answers: Record<string, (names?: string[]) => Promise<void>>
beforeEach(() => {
  answers = {}
  vi.spyOn(http, 'get').mockImplementation(
    ((_: string, { gameId }: { gameId: string }) =>
      new Promise((resolve, reject) => {
        answers[gameId] = async names => {
          if (names) resolve({ data: names.map(name => ({ daynewsCategoryId: name, name })) })
          else reject({ code: 'device_no_network', message: '' })
          await flushPromises()
        }
      })) as never,
  )
})

const games = [ALL_GAMES, ...['1', '2'].map(gameId => ({ gameId, name: gameId, logo: '' }))]
const open = () => useNewsFilter(() => games)

it.each<[string | null, string, DaynewsFilter]>([
  [null, '-1', { gameId: null, daynewsCategoryId: null }],
  ['-1', '-1', { gameId: '', daynewsCategoryId: null }],
  ['99', '-1', { gameId: '99', daynewsCategoryId: null }],
])('game %s has no tab of its own and no categories', async (gameId, tab, chosen) => {
  const filter = open()
  await filter.chooseGame(gameId)
  expect([filter.tab, filter.categories, filter.chosen]).toEqual([tab, [], chosen])
})

it('waits for the categories of the game chosen last, and begins with the first', async () => {
  const filter = open()
  void filter.chooseGame('1')
  void filter.chooseGame('2')
  await answers['1']!(['a'])
  expect(filter.chosen).toBeUndefined()
  await answers['2']!(['b', 'c'])
  expect(filter.chosen).toEqual({ gameId: '2', daynewsCategoryId: 'b' })

  const before = filter.chosen
  filter.chooseCategory('b')
  expect(filter.chosen).not.toBe(before) // the same choice again loads the list again

  void filter.chooseGame('1')
  void filter.chooseGame(null)
  await answers['1']!(['a'])
  expect([filter.chosen, filter.categories]).toEqual([{ gameId: null, daynewsCategoryId: null }, []])
})

it('lists the whole game when its categories fail', async () => {
  const filter = open()
  void filter.chooseGame('2')
  await answers['2']!()
  expect(filter.chosen).toEqual({ gameId: '2', daynewsCategoryId: null })
})
