import { expect, it } from 'vitest'
import type { GameCommentPost } from '../../../src/api/gameReview'
import { openSandbox } from '../../openSandbox'
import { EMPTY_GAME as gameId } from '../../world/games'

const body = (more: Partial<GameCommentPost> = {}) => ({
  content: '好玩',
  showSrv: false,
  model: '',
  brand: '',
  ...more,
})

function open() {
  const sandbox = openSandbox()
  const [author, reader] = [sandbox.as('20007'), sandbox.as('20005')]
  const reviews = async () =>
    (await reader.post('/post/pageQueryPosts', { pageNum: 1, dataType: 'game_comment', gameId })).data!
  const ratings = async (as = author) => (await as.get('/game/getGameCommentPercentage/:gameId', { gameId })).data!
  return { sandbox, author, reader, reviews, ratings }
}

it('counts a review from its release to its deletion, and an edit replaces it', async () => {
  const { author, reader, reviews, ratings } = open()
  const before = (await ratings()).ratingTotalCount!
  await author.post('/game/gameComment', {
    gameId,
    ...body({ fileImgs: ['img/a.png'], model: 'SG-X3', showSrv: true }),
  })
  const { postId } = (await reviews())[0]!
  expect(await ratings()).toEqual({ isRating: true, ratingTotalCount: before + 1 })
  expect((await ratings(reader)).isRating).toBe(false)
  expect((await author.get('/game/getUpdateGamePostDetail/:postId', { postId })).data).toEqual({
    content: '好玩',
    fileImgs: ['img/a.png'],
    phoneModel: '松果 X3',
    showSrv: true,
  })

  await author.post('/game/editGamePost', { postId, ...body({ content: '很好玩', fileImgs: [] }) })
  const [edited] = await reviews()
  expect(edited).toMatchObject({ postId, summary: '很好玩', postImgs: [] })
  expect(edited!.phoneModel).toBeUndefined()

  await author.get('/post/deletePost/:postId', { postId })
  expect(await ratings()).toEqual({ isRating: false, ratingTotalCount: before })
})

it('refuses what is empty, too much, repeated or not the caller’s, and changes nothing', async () => {
  const { author, reader, reviews } = open()
  await author.post('/game/gameComment', { gameId, ...body() })
  const before = await reviews()
  const { postId } = before[0]!
  const refusals = {
    你已点评过这款游戏: author.post('/game/gameComment', { gameId, ...body() }),
    游戏不存在或已下架: reader.post('/game/gameComment', { gameId: '9', ...body() }),
    请输入点评内容: reader.post('/game/gameComment', { gameId, ...body({ content: ' ' }) }),
    最多输入1000个字: author.post('/game/editGamePost', { postId, ...body({ content: '字'.repeat(1001) }) }),
    最多上传3张图片: author.post('/game/editGamePost', { postId, ...body({ fileImgs: ['a', 'b', 'c', 'd'] }) }),
    只能编辑自己的点评: reader.post('/game/editGamePost', { postId, ...body({ content: '改' }) }),
    点评不存在或已被删除: author.get('/game/getUpdateGamePostDetail/:postId', { postId: '50010' }),
  }
  for (const [message, reply] of Object.entries(refusals)) expect((await reply).message).toBe(message)
  expect(await reviews()).toEqual(before)
})

it('seeds only reviews that could have been written: one for each gamer and game, and no video', () => {
  const reviews = openSandbox().world.community.posts.filter(post => post.dataType === 'game_comment')
  const pairs = reviews.map(({ gamerId, gameId }) => `${gamerId} ${gameId}`)
  expect(pairs.filter((pair, i) => pairs.indexOf(pair) < i)).toEqual([])
  expect(reviews.filter(review => review.mediaInfo)).toEqual([])
})

it('knows who offers a skill service for which game', async () => {
  const { sandbox, author } = open()
  const [service] = [...sandbox.world.catalogue.skillServices.values()].filter(one => !one.isTakenDown)
  const offers = async (as: typeof author, gameId: string) =>
    (await as.get('/skillsrv/checkGamerIsSrvForGame/:gameId', { gameId })).data
  const seller = sandbox.as(service!.sellerId)
  expect(await offers(seller, service!.gameId)).toBe(true)
  expect(await offers(seller, gameId)).toBe(false)
  expect(await offers(author, service!.gameId)).toBe(false)
})
