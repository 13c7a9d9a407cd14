import { SECOND } from '../../clock'
import { checkRealName } from '../../market/eligibility'
import { mustExist, notFound, Refusal } from '../../reply'
import type { World } from '../../world'
import { createQuestStatus } from './questStatus'
import type { Answer, Claim, Claimant, Condition, Phase, Quest } from './records'
import { rewardFor } from './rewards'

const REWARD_DELAY = 10 * SECOND
const refused = (message: string) => new Refusal('quest.refused', message)

export function isMet({ isAny, items }: Condition, by: Claimant) {
  const met = items.filter(item => item.isMet(by)).length
  return isAny ? met > 0 : met === items.length
}

export function createQuests(world: World, all: Quest[]) {
  const { clock, ledger, notifications } = world
  /** The latest last. */
  const claims: Claim[] = []

  const must = (questId: string) =>
    mustExist(
      all.find(quest => quest.questId === questId),
      '任务不存在',
    )
  const claimOf = (gamerId: string | undefined, questId: string) =>
    claims.find(claim => claim.gamerId === gamerId && claim.quest.questId === questId)
  function mustItem(itemId: string) {
    for (const quest of all)
      for (const phase of quest.phases)
        for (const item of phase.items) if (item.itemId === itemId) return { quest, phase, item }
    throw notFound('任务内容不存在')
  }
  function mustClaim(gamerId: string, itemId: string) {
    const found = mustItem(itemId)
    const claim = claimOf(gamerId, found.quest.questId)
    if (!claim) throw refused('请先领取任务')
    return { ...found, claim }
  }

  const status = createQuestStatus(clock)
  function tell({ gamerId, quest }: Claim, title: string, content: string) {
    const url = `/pagesTask/detail?taskId=${quest.questId}`
    notifications.send(gamerId, { notifyType: 'quest', title, content, url })
  }

  function sendReward(claim: Claim, phase: Phase) {
    const { gamerId, quest, rewarded } = claim
    const rewards = phase.rewards.map(reward => rewardFor(world, gamerId, reward))
    rewarded.set(phase, rewards)
    for (const { give } of rewards) give?.({ world, gamerId, quest })
    const names = rewards.map(({ rewardTypeName, des }) => `${rewardTypeName}（${des}）`).join('、')
    tell(claim, '任务奖励已发放', `「${quest.title}」的奖励已到账：${names}。`)
  }

  function mustBeWaiting(gamerId: string, itemId: string) {
    const found = mustClaim(gamerId, itemId)
    const submission = found.claim.submissions.get(itemId)
    if (submission?.status !== 'PENDING') throw refused('没有待审核的内容')
    return { ...found, submission }
  }

  return {
    all,
    claims,
    must,
    mustItem,
    mustClaim,
    claimOf,
    ...status,

    /** `clubId` names the club that a club quest is for. */
    claim(by: Claimant, quest: Quest, clubId = ''): Claim {
      const { gamerId } = by
      if (claimOf(gamerId, quest.questId)) throw refused('你已经领取过该任务')
      const questStatus = status.statusOf(quest)
      if (questStatus !== 'WAIT_CLAIM') throw refused(questStatus === 'STOP' ? '该任务已下架' : '该任务领取时间已结束')
      if (quest.claimCount >= (quest.claimMaxNum ?? Infinity)) throw refused('来晚了，任务已被领完')
      if (quest.needsRealName) checkRealName(world, gamerId)
      for (const condition of quest.conditions) {
        if (!isMet(condition, by)) throw refused('未满足领取条件')
        if (condition.clubsOf && !condition.clubsOf(by).some(club => club.clubId === clubId))
          throw refused('请选择领取任务的俱乐部')
      }
      const price = quest.conditions.reduce((total, condition) => total + (condition.price ?? 0), 0)
      if (price) ledger.pay(gamerId, price, { type: '任务', summary: `领取任务「${quest.title}」` }).payOut()
      quest.claimCount++
      const claim: Claim = { quest, gamerId, submissions: new Map(), rewarded: new Map() }
      claims.push(claim)
      return claim
    },

    submit(gamerId: string, itemId: string, answer: Answer) {
      const { quest, phase, claim } = mustClaim(gamerId, itemId)
      const submitStatus = status.submitStatusOf(quest, phase, itemId, claim)
      if (submitStatus === 'FINISH_SUBMIT') throw refused('已经提交过了，请等待审核')
      if (!submitStatus) throw refused('现在还不能提交')
      claim.submissions.set(itemId, { ...answer, status: 'PENDING', sentAt: clock.now() })
    },
    approve(gamerId: string, itemId: string) {
      const { quest, phase, claim, submission } = mustBeWaiting(gamerId, itemId)
      submission.status = 'APPROVED'
      if (status.phaseStateOf(quest, phase, claim) === 'WAIT_SEND_REWARD')
        clock.after(REWARD_DELAY, () => sendReward(claim, phase))
    },
    reject(gamerId: string, itemId: string, reason: string) {
      const { quest, item, claim, submission } = mustBeWaiting(gamerId, itemId)
      Object.assign(submission, { status: 'REJECTED', reason })
      tell(claim, '任务审核未通过', `「${quest.title}」的「${item.title}」未通过审核：${reason}`)
    },
  }
}
export type Quests = ReturnType<typeof createQuests>
