import { expect, test } from 'vitest'
import type { PostPageQuery, PostRecord } from '../../../src/api/post'
import { openCommunity } from './openCommunity'

const { world, people, visitor, player } = openCommunity()
const me = people[0]!
const followed = [...world.community.follows.of(me.gamerId)]
const circles = [...world.community.circles.of(me.gamerId)]

const isPost = ({ dataType }: PostRecord) => dataType !== 'ad' && dataType !== 'recommendGamerList'
const hasMedia = (row: PostRecord) => !!row.postImgs?.length || !!row.isVideo

test.each<[name: string, query: Partial<PostPageQuery>, fits: (row: PostRecord) => unknown]>([
  ['recommended, two columns', { scene: 'homeV2', isHaveMedia: true, city: '' }, hasMedia],
  ['the best', { scene: 'homeFeaturedV2' }, row => row.isFeatured],
  [
    'of those I follow',
    { scene: 'homeFollowV2' },
    row => row.authorInfo?.isFollow && followed.includes(row.authorInfo.gamerId),
  ],
  ['of one city', { scene: 'homeCityV2', city: '杭州' }, row => row.ipAddr === '浙江 杭州'],
  ['of a main game', { scene: 'homeHotGame', gameId: '1002' }, row => row.gameInfo?.gameId === '1002'],
  [
    'open questions',
    { scene: 'homeWenda', wendaStatus: 'pending' },
    row => row.dataType === 'wenda' && row.wendaStatus === 'pending',
  ],
  ['answered questions', { scene: 'homeWenda', wendaStatus: 'resolved' }, row => row.wendaAdoptComment?.content],
  ['of my circles', { scene: 'homeCircleV2', gameId: '' }, row => circles.includes(row.gameInfo!.gameId)],
  [
    'of one circle',
    { scene: 'homeCircleV2', gameId: circles[1], isHaveMedia: true },
    row => row.gameInfo?.gameId === circles[1] && hasMedia(row),
  ],
  ['my own', { scene: 'myContent', dataType: 'post' }, row => row.isCurrentUser && row.dataType === 'post'],
  ['of a topic', { scene: '', topic: '周末开黑' }, row => row.topicList?.includes('周末开黑')],
  [
    'of contracted women',
    { scene: 'srvQvpPost', sex: 'F', gameId: null },
    row => row.authorInfo?.gamerIdentity && world.gamers.get(row.authorInfo.gamerId)!.sex === 'F',
  ],
  [
    'reviews of a game',
    { dataType: 'game_comment', gameId: '1005' },
    row => row.dataType === 'game_comment' && row.gameInfo?.gameId === '1005',
  ],
  ['by somebody', { gamerIds: [people[3]!.gamerId] }, row => row.authorInfo?.gamerId === people[3]!.gamerId],
])('%s', async (_, query, fits) => {
  const { data = [], total = 0 } = await player(0).post('/post/pageQueryPosts', { pageNum: 1, pageSize: 500, ...query })
  const rows = data.filter(isPost)
  expect(rows.length).toBeGreaterThan(0)
  expect(rows.filter(row => !fits(row))).toEqual([])
  expect(total).toBe(data.length)
})

test('the hottest first', async () => {
  const { data = [] } = await visitor.post('/post/pageQueryPosts', {
    pageNum: 1,
    pageSize: 500,
    scene: 'homeWenda',
    orderBy: 'hot',
  })
  const heat = data.map(row => Number(row.thumbsUpNum) + row.commentNum! * 5)
  expect(heat).toEqual([...heat].sort((a, b) => b - a))
})

test('advertisements and follow suggestions are mixed in, each once', async () => {
  const recommended = await visitor.post('/post/pageQueryPosts', { pageNum: 1, pageSize: 500, scene: 'homeV2' })
  const ads = recommended.data!.filter(row => row.dataType === 'ad')
  expect(ads.every(({ adInfo }) => adInfo?.img)).toBe(true)
  expect(ads.length).toBeGreaterThan(2)
  expect(new Set(recommended.data!.map(row => row.postId ?? row.adInfo?.adId)).size).toBe(recommended.data!.length)

  const { data = [] } = await player(0).post('/post/pageQueryPosts', { pageNum: 1, pageSize: 20, scene: 'homeFollow' })
  const { recommendGamerList = [] } = data.find(row => row.dataType === 'recommendGamerList')!
  expect(recommendGamerList.length).toBeGreaterThan(0)
  expect(recommendGamerList.filter(({ gamerId }) => followed.includes(gamerId) || gamerId === me.gamerId)).toEqual([])
})

test.each([
  [{ scene: 'homeFollowV2' }, '请登录'],
  [{ scene: 'homeCircleV2' }, '请登录'],
  [{ scene: 'myContent' }, '请登录'],
  [{ scene: 'homeHotGame' }, '请选择游戏'],
  [{ scene: 'constructor' }, '没有这个列表'],
  [{ orderBy: 'rich' }, '没有这种排序'],
  [{ dataType: 'spam' }, '没有这种内容'],
  [{ pageNum: -1 }, '页码不正确'],
])('%o is rejected with a message', async (query, message) => {
  expect(await visitor.send('POST /post/pageQueryPosts', { pageNum: 1, pageSize: 10, ...query })).toEqual({
    code: expect.any(String),
    message,
  })
})
