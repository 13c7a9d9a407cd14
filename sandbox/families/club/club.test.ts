import { expect, it } from 'vitest'
import { STAFF_DELAY } from '../../autoplay'
import { openSandbox } from '../../openSandbox'

const CREATE = '/clubDeclaration/createClubDeclaration'
const UPDATE = '/clubDeclaration/updateClubDeclaration'
const DELETE = '/clubDeclaration/deleteClubDeclaration'
const content = { declaration: '一起玩吧', presidentContactImg: 'img/a.png', clubContactImg: 'img/b.png' }

function open() {
  const sandbox = openSandbox()
  const founder = sandbox.as('20001')
  return {
    sandbox,
    founder,
    clubIn: async (gameId: string) =>
      (await founder.post('/club/getGamerDwClubs', { clubType: 'MASTER', gameId })).data![0]!.clubId,
    mine: async (gameId: string) =>
      (await founder.get('/clubDeclaration/getMyClubDeclaration/:gameId', { gameId })).data,
  }
}

it('a declaration is listed only while its latest text is approved', async () => {
  const { sandbox, founder, clubIn, mine } = open()
  const clubId = await clubIn('1001')
  const listed = async () =>
    (await founder.post('/clubDeclaration/pagedQueryClubDeclarations', { gameId: '1001', pageNum: 1 })).data!.find(
      card => card.clubId === clubId,
    )?.declaration
  function review() {
    sandbox.world.clock.advance(STAFF_DELAY)
    sandbox.autoplay.tick()
  }
  sandbox.autoplay.start()

  await founder.post(CREATE, { ...content, clubId })
  expect(await listed()).toBeUndefined()
  review()
  expect(await listed()).toBe('一起玩吧')

  const { declarationId } = (await mine('1001'))!
  await founder.post(UPDATE, { ...content, clubId, declarationId, declaration: '承接代练' })
  expect(await listed()).toBeUndefined()
  review()
  sandbox.autoplay.stop()
  expect(await mine('1001')).toMatchObject({ auditStatus: 'REJECT', rejectReason: expect.stringContaining('代练') })
  expect(await listed()).toBeUndefined()

  await founder.post(DELETE, { declarationId })
  expect(await mine('1001')).toBeFalsy()
})

it('refuses strangers, second declarations, changes under review and bad input, and changes nothing', async () => {
  const { sandbox, founder, clubIn, mine } = open()
  const own = async (gameId: string) => ({
    ...content,
    clubId: await clubIn(gameId),
    declarationId: (await mine(gameId))?.declarationId ?? '',
  })
  const [fresh, approved, pending] = [await own('1001'), await own('1002'), await own('1003')]
  const stranger = sandbox.as('20007')
  const before = structuredClone(sandbox.world.clubs.declarations.all)

  const cases = [
    ['gamer.gamerNotBindDW', () => stranger.post('/club/getGamerDwClubs', { clubType: 'MASTER', gameId: '1001' })],
    ['unauthorized', () => stranger.post(UPDATE, approved)],
    ['unauthorized', () => stranger.post(DELETE, approved)],
    ['club.notFounder', () => founder.post(CREATE, { ...content, clubId: '7001' })],
    ['clubDeclaration.exists', () => founder.post(CREATE, approved)],
    ['clubDeclaration.pending', () => founder.post(UPDATE, pending)],
    ['clubDeclaration.pending', () => founder.post(DELETE, pending)],
    ['param.error', () => founder.post(UPDATE, { ...approved, clubId: fresh.clubId })],
    ['param.error', () => founder.post(UPDATE, { ...approved, declaration: '长'.repeat(101) })],
    ['param.error', () => founder.post(CREATE, { ...fresh, clubContactImg: '' })],
  ] as const
  for (const [code, request] of cases) expect((await request()).code, String(request)).toBe(code)
  expect(sandbox.world.clubs.declarations.all).toEqual(before)
})
