import { expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'

const visitor = openSandbox({ posts: 0 }).caller()
const list = async (gameId: string | null, daynewsCategoryId: string | null = null) =>
  (await visitor.post('/daynews/pagedQueryDaynewss', { pageNum: 1, pageSize: 200, gameId, daynewsCategoryId })).data!

test('the news can be narrowed to a game and to its categories, which together hold all of it', async () => {
  const { data: categories } = await visitor.get('/daynews/getDaynewsCategorys/:gameId', { gameId: '1002' })
  const ofGame = await list('1002')
  const ofCategories = await Promise.all(categories!.map(({ daynewsCategoryId }) => list('1002', daynewsCategoryId)))
  const ids = (rows: typeof ofGame) => rows.map(({ daynewsId }) => daynewsId).sort()
  expect(ids(ofCategories.flat())).toEqual(ids(ofGame))
  expect(new Set(ofGame.map(({ gameName }) => gameName))).toEqual(new Set(['山海行纪']))
  expect((await list('')).length).toBeGreaterThan(ofGame.length)
  // A category belongs to one game.
  expect(await list('1003', categories![0]!.daynewsCategoryId)).toEqual([])
})

test('a view counts once, in the list and in the article', async () => {
  const [news] = await list('1001')
  const { daynewsId } = news!
  await visitor.get('/daynews/daynewPv/:daynewsId', { daynewsId })
  const { data } = await visitor.get('/daynews/getDaynews/:daynewsId', { daynewsId })
  expect(data).toMatchObject({ title: news!.title, browseNum: Number(news!.browseNum) + 1 })
  expect((await list('1001'))[0]!.browseNum).toBe(data!.browseNum)
  expect((await visitor.get('/daynews/daynewPv/:daynewsId', { daynewsId: '1' })).code).toBe('data_not_found')
})
