/*
 * Drives the consultation routes through a new sandbox in each test, acting as different gamers.
 * The checks look at the answers and also at the sandbox's own sessions, bookings and entries, so
 * a refusal that still changed something is noticed. Tests that depend on time move the sandbox
 * clock instead of waiting.
 */
import { expect, test } from 'vitest'
import type { KfRating } from '../../src/api/kfConsult'
import { BUTLER_ID, chatUser } from '../chat/users'
import { DAY, MINUTE } from '../clock'
import { AGENT_ID } from '../kf/seed'
import { openSandbox } from '../openSandbox'

const origin = { gameId: '1001', scene: 'IYEEGA' } as const
/**
 * Has used no consultation at the start: after one is opened, the first test expects 2 of 3 left.
 */
const USER = '20007'

async function openConsultation() {
  const sandbox = openSandbox()
  const user = sandbox.as(USER)
  await user.post('/kf/userside/startSession', { ...origin, kfId: AGENT_ID })
  // The first match is the session just started, because this user has no other; the first test
  // finds exactly one in the list.
  const session = sandbox.world.kf.where(({ gamerId }) => gamerId === USER)[0]!
  const { sessionId } = session
  // The score is below 6, so the reason is checked and kept. The description holds a tag to show
  // later how it is displayed.
  const rating: KfRating = {
    sessionId,
    ratingScore: 4,
    ratingScoreDes: '<img src=x>',
    negativeRatingReason: '回复太慢',
  }
  return { ...sandbox, user, session, sessionId, rating }
}

test('a user has one consultation at a time, and it costs one of three a day', async () => {
  const { user, sessionId } = await openConsultation()
  const proxyKfImAccount = chatUser(BUTLER_ID)
  // Asks for another butler, yet the answer is the proxy of the open session. The 2 below shows
  // that this call cost nothing.
  expect((await user.post('/kf/userside/startSession', { ...origin, kfId: '20032' })).data).toEqual({
    proxyKfImAccount,
  })
  expect((await user.get('/kf/userside/getKfList', origin)).data).toMatchObject({
    proxyKfImAccount,
    remainingConsultTimes: 2,
  })
  expect(await user.post('/kf/userside/getSessionList', { pageNum: 1 })).toMatchObject({
    pageSize: 20,
    data: [{ sessionId }],
  })
})

// Columns are the caller, the butler and the game. The first two rows differ only in the game: for
// 1001 the butler is busy, for 1005 not on offer.
test.each([
  ['a busy butler', USER, '20034', '1001'],
  ["another game's butler", USER, '20034', '1005'],
  ['oneself', AGENT_ID, AGENT_ID, '1001'],
  ['no consultations left', '20038', AGENT_ID, '1001'],
])('no consultation starts with %s', async (_, gamerId, kfId, gameId) => {
  const { as, world } = openSandbox()
  const before = world.kf.sessions.size
  expect((await as(gamerId).post('/kf/userside/startSession', { ...origin, gameId, kfId })).code).not.toBe('succ')
  // The error code alone would not show a session that was stored before the refusal.
  expect(world.kf.sessions.size).toBe(before)
})

test('used consultations come back after a day', async () => {
  const { as, world } = openSandbox()
  // Exactly one DAY is enough, since the window leaves out a start that lies a full DAY back.
  world.clock.advance(DAY)
  expect((await as('20038').get('/kf/userside/getKfList', origin)).data?.remainingConsultTimes).toBe(3)
})

test('only its user rates a session, once, and the butler reads it under its game', async () => {
  const { as, user, rating } = await openConsultation()
  const rate = async (change: Partial<KfRating>, by = user) =>
    (await by.post('/kf/userside/rating', { ...rating, ...change })).code
  const appraisals = async (gameId: string) =>
    (await as(AGENT_ID).post('/kf/kfside/getMyAppraisals', { gameId })).data?.map(one => one.ratingScoreDes)

  // Each change breaks one rule: a score without a caption, a reason that is not listed, and a
  // text of 201 characters. None of them may leave a rating, or the valid one below would be
  // refused.
  for (const change of [{ ratingScore: 5 }, { negativeRatingReason: '编的' }, { ratingScoreDes: '长'.repeat(201) }])
    expect(await rate(change)).toBe('param.error')
  expect(await rate({}, as(AGENT_ID))).not.toBe('succ')
  // The array awaits its items from left to right, so the second rating meets the first one
  // already stored.
  expect([await rate({}), await rate({ ratingScore: 10 })]).toEqual(['succ', 'kf.session.rated'])
  expect((await appraisals('1001'))?.[0]).toBe(rating.ratingScoreDes)
  // The session belongs to game 1001, so the same butler must not see its rating under 1002.
  expect(await appraisals('1002')).not.toContain(rating.ratingScoreDes)
  expect((await user.post('/kf/kfside/getMyAppraisals', {})).code).toBe('kf.notButler')
})

test('staff answer a negative rating, which only its user reads, with their words as text', async () => {
  const { as, user, autoplay, world, rating, sessionId } = await openConsultation()
  const result = (by = user) => by.get('/kf/userside/getNegativeRatingHandleResult/:sessionId', { sessionId })
  // There is nothing to read until a negative rating exists.
  expect((await result()).code).toMatch(/not_found$/)

  autoplay.start()
  await user.post('/kf/userside/rating', rating)
  expect((await result()).data).toContain('正在核实')
  // Gives the staff's answer time to fall due; the tick then carries it out.
  world.clock.advance(MINUTE)
  autoplay.tick()
  autoplay.stop()
  const { data } = await result()
  expect(data).toContain('督促管家改进')
  // The user's description is quoted in the answer, so its tag must no longer be there as markup.
  expect(data).not.toContain('<img')
  expect((await result(as('20001'))).code).toMatch(/not_found$/)
  // The rating has been dealt with by now, so a second handling finds nothing waiting.
  expect(() => world.staff.act('rating', sessionId, 'handle')).toThrow('没有等待处理的差评')
})

test('a refused tip moves no coins and tells nobody', async () => {
  const { as, user, world, session, sessionId } = await openConsultation()
  // The first number would change with moved coins, the second with an announcement in the
  // session.
  const state = () => [world.ledger.bookingCount(), session.entries.length]
  const tip = async (amount: number, by = user) => (await by.post('/kf/userside/reward', { sessionId, amount })).code
  // Leaves exactly 500, which pays for a tip of 5 but not for 5.01. The state is recorded
  // afterwards, so this booking is not counted as a change.
  world.ledger.pay(USER, world.ledger.coins(USER) - 500, { type: '', summary: '' })
  const before = state()

  // The first two are below the minimum, 1.005 has a fraction of a cent, and 99.5 is above the
  // maximum.
  for (const amount of [-1, 0.5, 1.005, 99.5]) expect(await tip(amount)).toBe('param.error')
  expect(await tip(5.01)).toBe('vcoin.notEnough')
  expect(await tip(1, as('20001'))).toMatch(/not_found$/)
  const account = world.accounts.get(USER)!
  account.isTradeRestricted = true
  expect(await tip(1)).toBe('gamerCash')
  account.isTradeRestricted = false
  expect(state()).toEqual(before)
  // Proves that the same user and session can tip once nothing stands in the way.
  expect(await tip(5)).toBe('succ')
})

test('a tip repeated after a lost response is paid once', async () => {
  const { user, world, sessionId } = await openConsultation()
  const coins = world.ledger.coins(USER)
  const tip = (requestId: number) => user.post('/kf/userside/reward', { sessionId, amount: 5, requestId })
  // Id 1 is sent twice and id 2 once. All three succeed, but only two tips of 500 are paid, hence
  // the 1000 below.
  for (const requestId of [1, 1, 2]) expect(await tip(requestId)).toMatchObject({ code: 'succ', data: true })
  expect(world.ledger.coins(USER)).toBe(coins - 1000)
})
