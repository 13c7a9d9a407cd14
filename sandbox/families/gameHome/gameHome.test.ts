import { expect, it } from 'vitest'
import { openSandbox } from '../../openSandbox'

it('a follower counts once, and follows only for themselves', async () => {
  const { as, caller } = openSandbox()
  const gameId = '1010'
  const read = async (client = as('20001')) => {
    const { data } = await client.get('/game/getGameInfoOfLibraryV2', { gameId })
    return [data!.isFollow, Number(data!.gameInfoVO.followNum)] as const
  }
  const [, before] = await read()
  expect(await caller().post('/game/followGame/:gameId', { gameId })).toMatchObject({ code: 'invalidticket' })
  expect((await as('20001').post('/game/followGame/:gameId', { gameId: '1' })).code).toContain('gameNotFound')

  for (let i = 0; i < 2; i++) await as('20001').post('/game/followGame/:gameId', { gameId })
  await as('20002').post('/game/unfollowGame/:gameId', { gameId })
  expect(await read()).toEqual([true, before + 1])
  expect(await read(caller())).toEqual([false, before + 1])
  await as('20001').post('/game/unfollowGame/:gameId', { gameId })
  expect(await read()).toEqual([false, before])
})
