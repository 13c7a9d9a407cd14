import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import type { ApiError } from '@/api/common'
import type { QuestClub, QuestCondition, QuestDetail } from '@/api/quest'
import type { Resource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { view } from '@/utils/ui/viewUtil'
import { inScope } from '../../../../tests/inScope'
import { useQuestClaim } from './useQuestClaim'

vi.mock('@/utils/chat/imUtil')

const condition = (type: string, met: boolean[], more: Partial<QuestCondition> = {}): QuestCondition => ({
  type,
  satisfyType: 'ALL',
  itemVos: met.map(isSatisfy => ({ conditionName: '20V币', isSatisfy })),
  ...more,
})
const club = (clubId: string): QuestClub => ({ clubId, clubName: '破晓', clubLevel: '3级', clubAvatar: '' })

let toasts: unknown[]
beforeEach(() => {
  vi.clearAllMocks()
  toasts = []
  vi.spyOn(view, 'showToast').mockImplementation(async toast => void toasts.push(toast))
})

async function open(conditions: QuestCondition[], refusal?: ApiError) {
  vi.spyOn(http, 'get').mockResolvedValue({ code: 'succ', data: conditions })
  const post = vi
    .spyOn(http, 'post')
    .mockImplementation((() => (refusal ? Promise.reject(refusal) : Promise.resolve({ code: 'succ' }))) as never)
  const refresh = vi.fn(async () => {})
  const quest = reactive({ data: { questStatus: 'WAIT_CLAIM' }, refresh }) as unknown as Resource<QuestDetail>
  const { result: claim } = await inScope(() => {
    session.userToken('token')
    return useQuestClaim('7', quest)
  })
  claim.receiveTaskBefore()
  await flushPromises()
  const sent = () => post.mock.calls.map(([, body]) => body)
  const claimNow = () => claim.receiveTask().then(flushPromises)
  /** Agrees to the price. Doesn't wait for the pause after it. */
  const payNow = () => (void claim.receiveTask(true), flushPromises())
  return { claim, quest, refresh, sent, claimNow, payNow }
}

it('claims at once if nothing is asked for', async () => {
  const { claim, refresh, sent } = await open([])
  expect([claim.taskShow, sent(), toasts, refresh.mock.calls.length]).toEqual([
    false,
    [{ questId: '7' }],
    ['领取成功'],
    1,
  ])
})

it.each<[boolean, QuestCondition[]]>([
  [true, [condition('QUEST', [true, false, true])]],
  [false, [condition('QUEST', [false, false, true], { satisfyType: 'ANY' })]],
  [true, [condition('QUEST', [false, false], { satisfyType: 'ANY' })]],
  [true, [condition('TITLE', [false]), condition('GAMER', [true])]],
])('unmet: %s for %j', async (isUnmet, conditions) => {
  const { claim, sent, claimNow } = await open(conditions)
  expect([claim.taskShow, claim.disabled]).toEqual([true, isUnmet])
  await claimNow()
  expect(sent()).toHaveLength(isUnmet ? 0 : 1)
  expect(toasts).toEqual([isUnmet ? '未满足领取条件' : '领取成功'])
})

it('asks for the price and the club, and forgets the club when the sheet is closed', async () => {
  const clubs = [club('1'), club('2')]
  const { claim, sent, claimNow, payNow } = await open([
    condition('CLUBLEVEL', [true], { clubs }),
    condition('VB', [true]),
  ])
  await claimNow()
  expect([claim.priceShow, claim.price, claim.checkClubData]).toEqual([true, '20V币', undefined])
  await payNow()
  expect([claim.priceShow, claim.checkClubData, sent()]).toEqual([false, clubs[0], []])

  claim.taskShow = false
  await flushPromises()
  expect(claim.checkClubData).toBeUndefined()

  claim.receiveTaskBefore()
  await flushPromises()
  await payNow()
  claim.checkClubData = clubs[1]
  await claimNow()
  expect([claim.priceShow, sent()]).toEqual([true, []])
  await Promise.all([payNow(), payNow()])
  expect(sent()).toEqual([{ questId: '7', ...clubs[1] }])
})

it('offers the real-name check, and reads the quest again if the answer was lost', async () => {
  const unnamed = await open([condition('GAMER', [true])], { code: 'gamer.realnameAuth.gamerNotRealNameAuthed' })
  await unnamed.claimNow()
  expect([unnamed.claim.realShow, unnamed.claim.taskShow, toasts]).toEqual([true, false, []])

  const lost = await open([condition('GAMER', [true])], { code: 'server_no_response', message: '无响应' })
  await lost.claimNow()
  expect(lost.claim.taskShow).toBe(true)
  lost.refresh.mockImplementation(async () => void (lost.quest.data!.questStatus = 'INPROG'))
  await lost.claimNow()
  expect(lost.claim.taskShow).toBe(false)
})
