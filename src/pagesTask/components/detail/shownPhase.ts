import type { QuestPhase } from '@/api/quest'
import { sameId } from '@/utils/sameId'

/** The phase that was asked for, even if there is no such phase; else the first unfinished one, else the first. */
export const shownPhase = (phases: QuestPhase[] = [], asked?: string) =>
  asked
    ? phases.find(({ phaseId }) => sameId(phaseId, asked))
    : (phases.find(({ isRewardFinish }) => !isRewardFinish) ?? phases[0])

const WAITING = [
  'BEFORE_DELIVERY_START',
  'WAIT_FINISH_LAST_PHASE',
  'WAIT_SUBMIT',
  'SUBMIT',
  'WAIT_SEND_REWARD',
  'AWARDED',
]

/** What can be done with a phase, or why nothing can. A code that is unknown here has no button. */
export function buttonOf({ taskBtu, taskBtuName }: Partial<QuestPhase> = {}) {
  const waits = WAITING.some(code => code === taskBtu)
  return waits || taskBtu === 'CLAIM_QUEST' ? { caption: taskBtuName, waits } : undefined
}
