// @vitest-environment node
import { expect, test, vi } from 'vitest'
import type { SkillsrvApply } from '../../../src/api/skillsrvApply'
import { MINUTE } from '../../clock'
import { cast } from '../../market/catalogue/seeds/cast'
import { openSandbox } from '../../openSandbox'
import { OWNER } from '../../storage'

const DETAIL = '/skillsrv/getSkillsrvDetailForPersonalCenterSkillsrvList/:zoneId/:srvTypeId'
const NO_PRO = 'skillsrv.getSkillsrvDetailForPersonalCenterSkillsrvList.noPro'
const BUYER = '20007'

/**
 * Builds the nested part of the form. The server is a parameter because that field accepts only
 * listed options.
 */
const answers = (price: string, server = '官方一区') => ({
  propJsonData: {
    priceRuleInfo: [{ id: '01', value: price }],
    skillsrvInfo: [
      { id: 1, value: '全程开麦' },
      { id: 3, value: '快乐第一' },
      { id: 5, value: server },
    ],
  },
})

/**
 * Opens a sandbox for one seller and returns shortcuts that act for that seller, with the valid
 * application below as the starting point.
 */
function openDesk(gamerId: string = cast.beginner) {
  const sandbox = openSandbox({ posts: 0 })
  const { as, world, storage } = sandbox
  // Two stored pictures that differ in their owner, so that a cover can be tried with the seller's
  // own file and with someone else's.
  for (const [name, owner] of Object.entries({ own: gamerId, foreign: BUYER }))
    storage.objects.set(`skillsrvimg/${name}`, { body: new Blob(), type: '', etag: '', metadata: { [OWNER]: owner } })
  const application: SkillsrvApply = {
    skillsrvZoneId: '451',
    srvTypeId: '1',
    srvName: '深夜车队',
    autoReceiveMessage: '马上到',
    cover: 'skillsrvimg/own',
    tags: '秒回',
    orderWeekdayStr: '6,7',
    orderStartDtStr: '20:00:00',
    orderEndDtStr: '24:00:00',
    ...answers('15'),
  }
  // The assertion hides that this is undefined until something was applied for, which the refusal
  // test relies on.
  const latest = () => world.skillApplications.of(gamerId).at(-1)!
  return {
    ...sandbox,
    latest,
    // Changes replace whole top-level fields, so a new price has to bring the complete
    // propJsonData from answers.
    apply: (changes: Partial<SkillsrvApply> = {}) =>
      as(gamerId).post('/skillsrvApply/applySkillsrv', { ...application, ...changes }),
    decide: (action: string) => world.staff.act('skillApplication', latest().code, action),
    // What a buyer gets for the seller's latest code; undefined while nothing is approved.
    listed: async () =>
      (await as(BUYER).get('/skillsrv/getSkillsrvDetailForSkillsrvList/:skillsrvId', { skillsrvId: latest().code }))
        .data,
  }
}

test('buyers see only approved terms, also while a change waits or was rejected, and the seller hears of it', async () => {
  const { apply, decide, listed, as, world } = openDesk()
  await apply()
  expect(await listed()).toBeUndefined()
  // A second application is refused while the first waits for review.
  expect((await apply()).message).toBe('当前服务信息正在审核中')
  decide('approve')
  // Kept as the reference for what buyers must go on seeing during the next review.
  const approved = await listed()
  expect(approved).toMatchObject({
    skillsrvName: '深夜车队',
    avatar: 'skillsrvimg/own',
    defaultDesc: '全程开麦',
    orderWeekdayStr: '6,7',
    canOrderCreateDt: '20:00-24:00',
    propJsonDataDTO: { priceRuleInfo: [{ fieldName: '次', value: 15 }] },
  })

  // The price of 30 is only applied for, so buyers still see 15, both before and after the
  // rejection.
  await apply(answers('30'))
  expect(await listed()).toEqual(approved)
  decide('reject')
  expect(await listed()).toEqual(approved)
  // A decision is final for its application. The call is wrapped because decide throws directly
  // instead of returning a code.
  expect(() => decide('approve')).toThrow('该申请已审核')
  // The seller's form shows the rejected 30, not the 15 that buyers pay. The second price rule was
  // left blank and has no value to match.
  expect((await as(cast.beginner).get(DETAIL, { zoneId: '451', srvTypeId: '1' })).data).toMatchObject({
    rejectReason: '封面图不符合要求',
    skillsrvPropJson: { priceRuleInfo: [{ value: '30' }, {}] },
  })

  await apply(answers('20'))
  decide('approve')
  expect((await listed())!.propJsonDataDTO.priceRuleInfo).toMatchObject([{ value: 20 }])
  // One message for each decision, in order; applying by itself sends none.
  expect(world.notifications.of(cast.beginner).map(({ content }) => content)).toEqual([
    '「深夜车队」已通过审核，点击查看。',
    '「深夜车队」未通过审核：封面图不符合要求',
    '「深夜车队」已通过审核，点击查看。',
  ])
})

test('a seeded service can be sent back as its form came, and reads the same afterwards', async () => {
  const { as, world, apply } = openDesk(cast.seller)
  const read = () => as(BUYER).get('/skillsrv/getSkillsrvDetailForSkillsrvList/:skillsrvId', { skillsrvId: '6101' })
  const { propJsonDataDTO, ...before } = (await read()).data!
  // The form comes back in the shape that applying expects, apart from the name of its nested
  // part, which is renamed below.
  const { skillsrvPropJson, ...terms } = (await as(cast.seller).get(DETAIL, { zoneId: '451', srvTypeId: '1' })).data!
  // Works although the fields still carry their definitions, because readTerms picks only what it
  // needs. The seeded cover passes because it is in the stored terms.
  expect((await apply({ ...terms, propJsonData: skillsrvPropJson })).code).toBe('succ')
  world.staff.act('skillApplication', '6101', 'approve')
  // Of the nested part only the field answers are compared; the price rows are left out.
  expect((await read()).data).toMatchObject({
    ...before,
    propJsonDataDTO: { skillsrvInfo: propJsonDataDTO.skillsrvInfo },
  })
})

test('a bad application is refused and leaves nothing behind', async () => {
  const { apply, latest } = openDesk()
  // Each case spoils one aspect of a valid form, so the message shows which check refused it.
  // Thirteen characters are one too many, weekday 8 is dropped and leaves no day, and an end of
  // 20:00 equals the start.
  const cases: [Partial<SkillsrvApply>, string][] = [
    [{ srvName: '长'.repeat(13) }, '最多输入12个字'],
    [{ cover: 'skillsrvimg/foreign' }, '文件不存在，请重新上传'],
    [{ tags: '自封的标签' }, '请选择1至3个服务标签'],
    [{ orderEndDtStr: '20:00:00' }, '请选择正确的时间段'],
    [{ orderWeekdayStr: '8' }, '请选择正确的时间段'],
    [answers(''), '次价格不能为空'],
    [answers('12.5'), '次价格应为2至200的整数'],
    [answers('201'), '次价格应为2至200的整数'],
    [answers('15', '私服'), '请选择游戏区服'],
    [{ skillsrvZoneId: '452', srvTypeId: '5' }, '该服务类型不存在'],
    [{ skillsrvZoneId: '456' }, '请先绑定Dorwane账号'],
  ]
  // All cases share one desk. Had one been stored, the next would be refused for the pending
  // review instead.
  for (const [changes, message] of cases) expect((await apply(changes)).message).toBe(message)
  expect(latest()).toBeUndefined()
})

// The cover is in the stored terms, but that exception holds for pictures only. 3.5 seconds fails
// on the length, while 5 passes it and then fails on the file.
test.each([
  [3.5, '语音时长应为3至15秒'],
  [5, '文件不存在，请重新上传'],
])('the stored cover, sent as a voice of %s seconds, is refused', async (voiceSeconds, message) => {
  const { apply, decide } = openDesk()
  await apply()
  decide('approve')
  const { propJsonData } = answers('15')
  const skillsrvInfo = [...propJsonData.skillsrvInfo, { id: 4, value: 'skillsrvimg/own', voiceSeconds }]
  expect((await apply({ propJsonData: { ...propJsonData, skillsrvInfo } })).message).toBe(message)
})

// Each row gives the account, the end of the code from the check, and the full code from applying.
// The two differ for accounts that do not qualify.
test.each([
  [BUYER, 'notQualified', NO_PRO],
  [cast.needsResign, 'notQualified', NO_PRO],
  [cast.signature, 'skillsrvQualsIsFull', 'SkillsrvController.applySkillsrv.skillsrvQualsIsFull'],
])('%s may not apply: %s', async (gamerId, reason, refusal) => {
  const { as, apply } = openDesk(gamerId)
  const { code } = await as(gamerId).post('/skillsrv/checkApplySkillsrv/:zoneId', { zoneId: '452' })
  expect(code).toBe(`SkillsrvController.applySkillsrv.${reason}`)
  const own = gamerId === BUYER ? 'skillsrvimg/foreign' : 'skillsrvimg/own'
  // Applies in spite of the failed check, to show that applying refuses by itself.
  expect((await apply({ skillsrvZoneId: '452', cover: own })).code).toBe(refusal)
})

test('only the owner switches order taking, and a switch made during the first review holds', async () => {
  const { as, apply, decide, latest, listed } = openDesk()
  await apply()
  const switchOff = (gamerId: string) =>
    as(gamerId).post('/skillsrv/updateSkillsrvIsOrder', { code: latest().code, isOrder: false })
  // To another account the application looks as if it did not exist.
  expect((await switchOff(cast.seller)).code).toBe('data_not_found')
  // Nothing is approved yet, so this is stored on the application, and the approval below has to
  // carry it over.
  await switchOff(cast.beginner)
  // The cast lets a body without isOrder past the type check.
  const forged = await as(cast.beginner).post('/skillsrv/updateSkillsrvIsOrder', { code: latest().code } as never)
  expect(forged.message).toBe('请选择是否接单')
  decide('approve')
  expect((await listed())!.isOrder).toBe(false)
})

test('staff who play themselves reject contact details and approve the rest', async () => {
  const { apply, latest, autoplay, world } = openDesk()
  autoplay.start()
  // The rejection comes first, since a rejected seller may apply again on the same desk.
  for (const [autoReceiveMessage, status] of [
    ['加我微信', 'REJECT'],
    ['马上到', 'APPROVE'],
  ]) {
    await apply({ autoReceiveMessage })
    // The clock moves before the tick, so the application is a minute old when it is reviewed.
    world.clock.advance(MINUTE)
    autoplay.tick()
    expect(latest().status).toBe(status)
  }
  autoplay.stop()
})

test("whoever orders an approved service pays the price they saw and gets the seller's auto reply", async () => {
  const { as, apply, decide, latest, listed, world } = openDesk()
  await apply()
  decide('approve')
  // The spy only records; the message is still sent.
  const sendText = vi.spyOn(world.chat, 'sendText')
  // The spec id comes from the listing the buyer sees and ties the order to the price shown there.
  const order = {
    skillsrvId: latest().code,
    skillsrvSpecId: (await listed())!.propJsonDataDTO.priceRuleInfo[0]!.id,
    skillsrvProperties: '次',
    quantity: 3,
    remark: '',
    couponId: null,
    memberCardId: null,
  }
  const { data: orderId } = await as(BUYER).post('/skillsrvOrder/create', order)
  // 15 coins times 3 is 45 coins, held as 4500 cents.
  expect(world.skillOrders.must(orderId!).hold.amount).toBe(4500)
  expect(sendText).toHaveBeenLastCalledWith({ from: cast.beginner, to: BUYER }, '马上到')

  await apply(answers('16'))
  decide('approve')
  // The same order still names the spec from when the price was 15. With 16 approved it is refused
  // instead of charged at the new price.
  expect((await as(BUYER).post('/skillsrvOrder/create', order)).message).toBe('服务价格已更新，请重新确认')
})
