/*
 * Checks the birthday texts directly, then profiles, club cards and online status through the API.
 * The API tests share one sandbox, so a status set in one remains for those after it.
 */
import { expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'
import { describeBirthday } from './birthday'

const { as } = openSandbox({ posts: 0 })

// At 9:00 on 15 June, a birthday that day has begun, giving 25; one on 22 June is ahead, giving
// 24. The 21st is the last day of 双子座, so the 22nd moves on a sign, and 22 December wraps round to
// the first entry.
test.each([
  ['2000-6-15', '25岁', '双子座'],
  ['2000-6-22', '24岁', '巨蟹座'],
  ['2000-12-22', '24岁', '摩羯座'],
])('on 15 June 2025, somebody born on %s is %s, %s', (birthday, birthMsg, starSign) => {
  expect(describeBirthday(birthday, new Date(2025, 5, 15, 9).getTime())).toEqual({ birthMsg, starSign })
})

test.each([
  ['20001', { isQvp: false, isSign: false, isDwVip: true }],
  ['20009', { isDwVip: false }],
  ['20025', { isQvp: true, isSign: false }],
  ['20002', { isSign: true, gamerType: 'GR', acceptStatus: 'ACCEPTING' }],
  ['20014', { acceptStatus: 'CLOSED' }],
  ['20006', { acceptStatus: 'IN_PROGRESS' }],
  ['20040', { acceptStatus: 'IN_PROGRESS' }],
])('the profile of %s has %j', async (gamerId, fields) => {
  expect((await as(gamerId).get('/gamer/getGamerBaseInfoForMyInfoPage')).data).toMatchObject(fields)
})

test('only its holder can read a club card', async () => {
  const read = (gamerId: string) =>
    as(gamerId).get('/membercard/getMyMemberCardDetail/:cardId', { cardId: 'card-club-ayou' })
  expect((await read('20001')).data?.simpleGamer?.nickName).toBe('阿柚')
  expect(await read('20009')).toMatchObject({ message: '权益卡不存在' })
})

test('others see the online status that a gamer has chosen', async () => {
  const choose = (onlineStatus: string) =>
    as('20002').post('/gamer/updateGamerOnlineStatus?onlineStatus=:onlineStatus', { onlineStatus })
  await choose('OFF')
  // The refused value must leave the earlier OFF in place, which the next line reads as another
  // gamer.
  expect((await choose('AWAY')).code).not.toBe('succ')
  expect((await as('20001').get('/gamer/getGamerOnlineStatus', { gamerId: '20002' })).data).toBe('OFF')
  expect((await as('20001').get('/gamer/getGamerOnlineStatus', {})).data).toBe('ON')
})
