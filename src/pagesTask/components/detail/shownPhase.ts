import type { QuestPhase } from '@/api/quest'
import { sameId } from '@/utils/sameId'

/** The phase that was asked for, even if there is no such phase; else the first unfinished one, else the first. */
export const shownPhase = (phases: QuestPhase[] = [], asked?: string) =>
  asked
    ? phases.find(({ phaseId }) => sameId(phaseId, asked))
    : (phases.find(({ isRewardFinish }) => !isRewardFinish) ?? phases[0])
