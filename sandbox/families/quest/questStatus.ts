import type { QuestDetail, QuestPhase, QuestStep } from '../../../src/api/quest'
import type { Clock } from '../../clock'
import { itemsOf, type Claim, type Phase, type Quest } from './records'

/** How far a quest is, for somebody who has claimed it or not. */
export function createQuestStatus(clock: Clock) {
  const isHandedIn = ({ submissions }: Claim, itemId: string) =>
    ['PENDING', 'APPROVED'].includes(submissions.get(itemId)?.status ?? '')

  function statusOf(quest: Quest, claim?: Claim): NonNullable<QuestDetail['questStatus']> {
    const hasPassed = (time = Infinity) => time <= clock.now()
    if (claim && quest.phases.every(phase => claim.rewarded.has(phase))) return 'FINISH'
    if (quest.isTakenDown) return 'STOP'
    if (!claim) return hasPassed(quest.claimEndsAt) ? 'CLAIM_EXPIR' : 'WAIT_CLAIM'
    // What was handed in before the end is still reviewed.
    const isComplete = itemsOf(quest).every(({ itemId }) => isHandedIn(claim, itemId))
    return hasPassed(quest.deliveryEndsAt) && !isComplete ? 'EXPIR' : 'INPROG'
  }

  function phaseStateOf(quest: Quest, phase: Phase, claim?: Claim): QuestPhase['taskBtu'] {
    const status = statusOf(quest, claim)
    if (!claim) return status === 'WAIT_CLAIM' ? 'CLAIM_QUEST' : undefined
    if (claim.rewarded.has(phase)) return 'AWARDED'
    // What was handed in is reviewed and rewarded, also after the quest's end.
    if (phase.items.every(({ itemId }) => claim.submissions.get(itemId)?.status === 'APPROVED'))
      return 'WAIT_SEND_REWARD'
    if (phase.items.every(({ itemId }) => isHandedIn(claim, itemId))) return 'SUBMIT'
    if (status !== 'INPROG') return undefined
    if ((quest.deliveryStartsAt ?? 0) > clock.now()) return 'BEFORE_DELIVERY_START'
    const previous = quest.phases[quest.phases.indexOf(phase) - 1]
    if (quest.isInOrder && previous && !claim.rewarded.has(previous)) return 'WAIT_FINISH_LAST_PHASE'
    return 'WAIT_SUBMIT'
  }

  function submitStatusOf(quest: Quest, phase: Phase, itemId: string, claim?: Claim): QuestStep['submitStatus'] {
    if (!claim) return undefined
    if (isHandedIn(claim, itemId)) return 'FINISH_SUBMIT'
    if (phaseStateOf(quest, phase, claim) !== 'WAIT_SUBMIT') return undefined
    return claim.submissions.has(itemId) ? 'SUBMIT_FAILED' : 'WAIT_SUBMIT'
  }

  return { statusOf, phaseStateOf, submitStatusOf }
}
