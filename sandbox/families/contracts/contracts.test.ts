// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STAFF_DELAY } from '../../autoplay'
import { cast } from '../../market/catalogue/seeds/cast'
import { applicants } from '../../market/contracts/contracts.area'
import { PREPARATION } from '../../market/contracts/signings'
import { openSandbox } from '../../openSandbox'

const PLAYER = '20001'
const PRO = '20025'

let sandbox: ReturnType<typeof openSandbox>
beforeEach(() => {
  sandbox = openSandbox()
})

const statusOf = async (gamerId: string) => (await sandbox.as(gamerId).get('/authApply/getGamerIdentityStatus')).data!
const esignOf = async (gamerId: string) => (await statusOf(gamerId)).esignInfo!

async function apply(gamerId: string, { scene = 'GR_DL_VX', gameId = '1001', answer = 'img/a.png' } = {}) {
  const client = sandbox.as(gamerId)
  const form = (await client.post('/authApply/getApplyAuthForm', { gameId, scene })).data!
  const itemList = form.authFormConfigJsonValues!.map(({ name }) => ({ name, value: answer }))
  return client.post('/authApply/applyAuthForm', { gameId, formId: form.formId, itemList })
}

function start(gamerId: string, changed: object = {}) {
  const formList = ['微信号', '联系地址'].map(name => ({ name, value: '有' }))
  return sandbox
    .as(gamerId)
    .send('POST /esign/start', { templateCode: 'KTPROAGR', gameId: '1002', formList, ...changed })
}

/** Starts a contract and returns what the signing mini program can do with it. */
async function prepare(gamerId: string) {
  await start(gamerId)
  expect(await esignOf(gamerId)).toMatchObject({ esignStatus: 'INIT' })
  sandbox.world.clock.advance(PREPARATION)
  const flowId = (await esignOf(gamerId)).esignUrl!.split('=')[1]
  return async (outcome: 'sign' | 'fail') =>
    (await sandbox.app.request(`/sandbox/signings/${flowId}/${outcome}`, { method: 'POST' })).ok
}

test.each([
  ['without a real name', '20005', {}, '请先完成实名认证'],
  ['without a club account', '20007', {}, '请先绑定Dorwane账号'],
  ['during a review', applicants.fromClubApp, {}, '你的申请正在处理中，请耐心等待'],
  ['by a PRO', PRO, {}, '你已解锁vazUZE身份'],
  ['for a contract, by a player', PLAYER, { scene: 'GR_QY' }, '请先解锁对应的vazUZE身份'],
  [
    'for a contract, by a barred PRO',
    applicants.barred,
    { scene: 'GR_QY' },
    '您当前无法签署协议，如需了解详情，请联系客服',
  ],
  ['without pictures', PLAYER, { answer: ',' }, '游戏实力截图需要1到3张图片'],
  ['with too many pictures', PLAYER, { answer: 'img/a,img/b,img/c,img/d' }, '游戏实力截图需要1到3张图片'],
  ['with a picture from elsewhere', PLAYER, { answer: 'https://example.com/a.png' }, '文件不存在，请重新上传'],
  ['with too long a text', PLAYER, { answer: `img/${'a'.repeat(17)}` }, '最多输入20个字'],
])('an application %s is refused', async (_, gamerId, options, message) => {
  const before = await statusOf(gamerId)
  expect(await apply(gamerId, options)).toMatchObject({ message })
  expect(await statusOf(gamerId)).toEqual(before)
})

test('a rejected applicant, and nobody else, gets the earlier answers back', async () => {
  const answersOf = async (gamerId: string) => {
    const { data } = await sandbox
      .as(gamerId)
      .post('/authApply/getApplyAuthForm', { gameId: '1001', scene: 'GR_DL_VX' })
    return data!.authFormConfigJsonValues!.map(({ value }) => value).join('')
  }
  expect(await answersOf(applicants.rejected)).toContain('破晓')
  expect(await answersOf(PLAYER)).toBe('')
  await apply(applicants.rejected)
  expect(await statusOf(applicants.rejected)).toMatchObject({ status: 'APPLY', isQvp: false })
})

test('autoplay takes a team leader from the application to the contract, and leaves the seeded review open', async () => {
  const { autoplay, world } = sandbox
  const afterStaff = () => {
    world.clock.advance(STAFF_DELAY)
    autoplay.tick()
    return statusOf(PLAYER)
  }
  autoplay.start()
  await apply(PLAYER, { scene: 'GL_DL', gameId: '' })
  expect(await afterStaff()).toMatchObject({ isQvp: true, gamerType: 'GL', isSign: false })
  await sandbox.as(PLAYER).post('/authApply/applyAuthForm', { formId: -1 })
  expect(await afterStaff()).toMatchObject({ status: 'ACTIVATING', isSign: false })
  expect(await afterStaff()).toMatchObject({ isSign: true })
  autoplay.stop()
  expect(world.catalogue.sellers.has(PLAYER)).toBe(true)
  expect(await statusOf(applicants.fromClubApp)).toMatchObject({ status: 'APPLY' })
})

test.each([
  ['a player', PLAYER, {}],
  ['a team leader', applicants.rejectedLeader, {}],
  ['a barred PRO', applicants.barred, {}],
  ['a seller with a current contract', cast.seller, {}],
  ['a game without services', PRO, { gameId: '1012' }],
  ['a form without an address', PRO, { formList: [{ name: '微信号', value: '有' }] }],
])('no contract is prepared for %s', async (_, gamerId, changed) => {
  const before = await statusOf(gamerId)
  expect((await start(gamerId, changed)).code).toMatch(/^(esign.not_allowed|param.error)$/)
  expect(await statusOf(gamerId)).toEqual(before)
})

test('only a signature makes a seller, for the game signed for; a failed one can be started again', async () => {
  const failing = await prepare(PRO)
  expect(await start(PRO)).toMatchObject({ message: '已有一份合同等待签署' })
  await failing('fail')
  expect(await failing('sign')).toBe(false)
  expect(await statusOf(PRO)).toMatchObject({ isSign: false, esignInfo: { esignStatus: 'FAIL' } })
  expect(await esignOf(PRO)).toMatchObject({ esignStatus: 'INIT_START' })

  await (
    await prepare(PRO)
  )('sign')
  const { data: desk } = await sandbox.as(PRO).get('/stdsrv/acceptOrder/getAcceptOrderConfigDetail')
  expect(desk).toMatchObject({ isAcceptOrder: false, acceptOrderGames: [{ gameId: '1002' }] })
  const file = await sandbox.app.request(`/res/${(await esignOf(PRO)).signFile}`)
  expect(await file.text()).toMatch(/^%PDF-/)
})

test('a contract is signed once, by its own link, and not after its gamer was barred', async () => {
  const withdrawn = await prepare(PRO)
  expect((await sandbox.app.request(`/sandbox/signings/${PRO}/sign`, { method: 'POST' })).ok).toBe(false)
  sandbox.world.staff.act('contract', PRO, 'bar')
  expect(await withdrawn('sign')).toBe(false)
  expect(await statusOf(PRO)).toMatchObject({ isSign: false })

  const finish = await prepare(cast.needsResign)
  expect([await finish('sign'), await finish('sign'), await finish('fail')]).toEqual([true, false, false])
})

test('a renewed contract lets the seller take orders again, at the same prices', async () => {
  const gamerId = cast.needsResign
  const skus = structuredClone(sandbox.world.catalogue.sellers.get(gamerId)!.skus)
  const { signFile } = await esignOf(gamerId)
  const open = () => sandbox.as(gamerId).post('/stdsrv/acceptOrder/openC2c')
  const finish = await prepare(gamerId)
  expect(await open()).toMatchObject({ code: 'esign.need_resign' })
  await finish('sign')
  expect(await open()).toMatchObject({ code: 'succ' })
  expect(sandbox.world.catalogue.sellers.get(gamerId)!.skus).toEqual(skus)
  expect((await esignOf(gamerId)).signFile).not.toBe(signFile)
})
