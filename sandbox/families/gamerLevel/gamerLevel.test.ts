/*
 * Checks how levels are worn, which icon they put beside a name, and how experience moves a game
 * from the recommended list to the gamer's levels. Most steps go through the API, but experience
 * is gained directly in the world, and the effects are read back through the API.
 */
import { beforeEach, expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'
import { levelLogo } from '../../world/levels'

let sandbox: ReturnType<typeof openSandbox>
// Wearing and gaining change the world, so each test starts from a new sandbox.
beforeEach(() => {
  sandbox = openSandbox({ posts: 20 })
})

/**
 * The id is that of 20001's progress whoever makes the call, which lets the helpers below try it
 * as another gamer.
 */
const idOf = (gameId: string) => ({ achievementId: sandbox.world.levels.inGame('20001', gameId)!.achievementId })
const wear = (gameId: string, by = '20001') =>
  sandbox.as(by).post('/gamerExp/setShowGamerLevel/:achievementId', idOf(gameId))
const takeOff = (gameId: string, by = '20001') =>
  sandbox.as(by).post('/gamerExp/removeShowGamerLevel/:achievementId', idOf(gameId))
async function worn() {
  const { data } = await sandbox.caller().post('/gamerExp/getGamerLevelList', { gamerId: '20001' })
  return data!.showGamerLevels.map(({ gameId }) => gameId)
}

test('only the owner wears a level, from level 1 and three at most', async () => {
  // 20001 has progress in 1009, yet is refused for lack of a level. The next two calls fail
  // because 20002 sends an id that belongs to 20001.
  expect((await wear('1009')).code).toBe('gamerExp.noLevel')
  expect((await wear('1003', '20002')).code).toBe('data_not_found')
  expect((await takeOff('1001', '20002')).code).toBe('data_not_found')
  expect(await worn()).toEqual(['1001', '1002'])

  // Two levels are worn at the start, so 1006 fills the third place. Wearing it again succeeds
  // without using a place, 1003 is refused as a fourth, and once 1001 is off it joins at the end.
  await wear('1006')
  expect((await wear('1006')).data).toBe(true)
  expect((await wear('1003')).code).toBe('gamerExp.tooManyShown')
  await takeOff('1001')
  await wear('1003')
  expect(await worn()).toEqual(['1002', '1006', '1003'])
})

test('the icon beside a name is the level worn for the game, else the first one worn', async () => {
  async function icon() {
    const { data } = await sandbox
      .caller()
      .post('/customerService/queryCustomerServices', { type: 'duty_gamer', gameId: '1002' })
    return data!.find(({ gamerId }) => gamerId === '20001')!.gamerExpLevelIco
  }
  // The list is asked for game 1002, so its own level 10 comes first; after that is taken off, the
  // level 6 worn for 1001 stands in.
  expect(await icon()).toBe(levelLogo(10))
  await takeOff('1002')
  expect(await icon()).toBe(levelLogo(6))
  await takeOff('1001')
  expect(await icon()).toBeUndefined()
})

test('experience lights a game, raises its level and heads its growth record', async () => {
  const me = sandbox.as('20005')
  const recommended = async (pagesNum: number) =>
    (await me.post('/game/pagedQueryRecommendLightGames', { pagesNum, pageSize: 2 })).data!.map(({ gameId }) => gameId)
  // With two games a page, page 2 holds the third and fourth unlit games. Lighting 1003 moves 1004
  // up into its place and brings in 1005.
  expect(await recommended(2)).toEqual(['1003', '1004'])

  sandbox.world.levels.gain('20005', '1003', 99, '签到')
  // 99 and 201 add up to 300, which is level 2, with 600 as the next threshold.
  sandbox.world.levels.gain('20005', '1003', 201, '通关')
  expect(await recommended(2)).toEqual(['1004', '1005'])
  expect((await me.post('/gamerExp/getGamerLevelList', {})).data!.gamerLevels).toMatchObject([
    { levelIndex: 2, totalExp: 300, nextLevelIndexExpRequired: 600 },
  ])
  const { data } = await me.post('/gamerExp/pageExpDetail', { pageNum: 1, gameId: '1003' })
  expect(data!.map(({ exp }) => exp)).toEqual([201, 99])
})
