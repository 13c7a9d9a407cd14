// @vitest-environment node
import { expect, it } from 'vitest'
import { DAY } from '../../clock'
import { openSandbox } from '../../openSandbox'

const MEMBER = '20001'
const GAME = '1001'

/**
 * Each call opens a new sandbox, so claims, roles and clock changes of one test don't reach
 * another. `claim` and `chooseRole` return just the reply code, `gifts` and `claims` the data.
 */
function open(gamerId = MEMBER) {
  const { as, world } = openSandbox()
  const api = as(gamerId)
  const claim = async (giftbagId: string) => (await api.post('/morvane/member/receiveGiftbag', { giftbagId })).code
  const gifts = async () => (await api.get('/morvane/member/getMemberPrivilegesOfGame/:gameId', { gameId: GAME })).data!
  const claims = async (filter: { gameId?: string; startDt?: string } = {}) =>
    (await api.post('/morvane/member/getMyGifts', { pageNum: 1, pageSize: 50, gameId: '', startDt: '', ...filter }))
      .data!
  // An id passed in replaces only the role's id; the other fields still come from the first real
  // role. So "somebody" fails on the id alone.
  async function chooseRole(defaultRoleId?: string) {
    const { data: roles } = await api.get('/morvane/getMvRole/:gameId', { gameId: GAME })
    const { roleId, roleName, serverId, serverName } = roles![0]!
    const role = { defaultRoleName: roleName, defaultServerId: serverId, defaultServerName: serverName }
    const body = { gameId: GAME, defaultRoleId: defaultRoleId ?? roleId, ...role }
    return (await api.post('/morvane/saveClaimGiftRoleInfo', body)).code
  }
  return { as, api, world, claim, gifts, claims, chooseRole }
}

it('a gift bag is claimed once, for a role, and shows in the record', async () => {
  const { claim, gifts, claims, chooseRole } = open()
  const before = (await claims()).claimNum!
  // V2 is reached, and its last seeded claim is 40 days old, thus in an earlier month. Only the
  // missing role is left to refuse.
  expect(await claim('1001-EXCLUSIVE-V2')).toBe('giftbag.noRole')
  expect([await chooseRole('somebody'), await chooseRole()]).toEqual(['data_not_found', 'succ'])
  expect([await claim('1001-EXCLUSIVE-V2'), await claim('1001-EXCLUSIVE-V2')]).toEqual(['succ', 'giftbag.claimed'])
  // V3 needs a growth of 8000 and this member has 4260. An unknown id is refused before any level
  // is compared.
  expect([await claim('1001-EXCLUSIVE-V3'), await claim('nothing')]).toEqual(['giftbag.notReached', 'data_not_found'])

  // Levels not reached are left out, so V3 is absent. V2 is listed but no longer claimable this
  // month.
  const { exclusiveGiftbags, games } = await gifts()
  expect(exclusiveGiftbags!.map(({ giftbagName, isClaim }) => [giftbagName, isClaim])).toEqual([
    ['V1礼包', true],
    ['V2礼包', false],
  ])
  expect(games![0]).toMatchObject({ gameId: GAME, roleName: '阿柚' })
  const { claimNum, claimGiftbags } = await claims()
  expect([claimNum, claimGiftbags![0]!.giftbagName]).toEqual([before + 1, 'V2礼包'])
})

it('the record is narrowed by game and first day, and covers a year', async () => {
  const { claims } = open()
  // The seeds hold 2 login claims, 12 monthly ones and 2 for levels. The M2 one is 420 days old
  // and falls outside the year, which leaves 15.
  const { claimGiftbags: all, claimNum } = await claims()
  const { claimGiftbags: one } = await claims({ gameId: '1002' })
  // The fourth newest claim is 43 days old. As the first day counts, it and the three newer ones
  // remain.
  const { claimGiftbags: recent } = await claims({ startDt: all![3]!.createDt.slice(0, 10) })
  expect([claimNum, all!.length, one!.length, recent!.length]).toEqual([15, 15, 6, 4])
})

it('each day of the login series opens one more gift bag', async () => {
  const { claim, gifts, chooseRole, world } = open()
  await chooseRole()
  const series = async () => {
    const { loginDays, giftbags } = (await gifts()).loginGiftbags!
    return [loginDays, giftbags!.map(({ isClaim }) => Number(isClaim)).join('')]
  }
  // Joined 4 days ago, the member is on day 5. Days 1 and 2 are claimed in the seeds, 3 to 5 are
  // open, 6 and 7 not reached.
  expect(await series()).toEqual([5, '0011100'])
  expect([await claim('1001-LOGIN-5'), await claim('1001-LOGIN-6')]).toEqual(['succ', 'giftbag.notReached'])
  // Day 6 opens, while day 5 has just been claimed and turns to 0.
  world.clock.advance(DAY)
  expect(await series()).toEqual([6, '0011010'])
  // By now 14 days have passed since joining, which would make day 15, but the series is capped at
  // 7.
  world.clock.advance(9 * DAY)
  expect(await series()).toEqual([7, '0011011'])
})

it('levels follow the growth value; an account that is not bound sees them locked', async () => {
  const { as, api } = open()
  const { data: info } = await api.get('/morvane/member/getMyMemberInfo')
  expect(info).toMatchObject({ memberLv: 'V2', totalGrw: 4260, grwRequired: 8000, privilegeNumber: 6 })
  const { data: levels } = await api.get('/morvane/member/getLevels')
  expect(levels!.map(({ lockStatus }) => lockStatus).join()).toBe('LESS,LESS,LESS,EQUAL,MAX,MAX,MAX')
  // Index 4 is V3: it lists 8 privileges, of which a V2 member has unlocked 6.
  expect(levels![4]!.privileges!.filter(({ isUnlock }) => isUnlock)).toHaveLength(6)

  // An unbound account is refused by a members' route, yet the public list of levels answers it.
  const stranger = as('20002')
  expect(await stranger.get('/morvane/getMvRole/:gameId', { gameId: GAME })).toMatchObject({ code: 'mv_bind_require' })
  const { data: locked } = await stranger.get('/morvane/member/getLevels')
  expect(locked!.flatMap(({ privileges }) => privileges!).some(({ isUnlock }) => isUnlock)).toBe(false)
})
