import type {
  QuestConditionType,
  QuestItemFile,
  QuestItemOption,
  QuestItemType,
  QuestRewardSummary,
} from '../../../src/api/quest'
import type { World } from '../../world'
import type { Club } from '../club/declarations'

/** Who wants to claim a quest. */
export interface Claimant {
  world: World
  gamerId: string
  /** "ios", "android" or "other". */
  platform: string
}

export interface Condition {
  type: QuestConditionType
  /** One met item is enough. */
  isAny?: boolean
  items: {
    name: string
    isMet: (by: Claimant) => boolean
    url?: string
    /** A quest that meets it. */
    questId?: string
    titleId?: string
    titleLogo?: string
  }[]
  /** One of these has to be named in the claim. */
  clubsOf?: (by: Claimant) => Club[]
  /** In hundredths of a coin. */
  price?: number
}

export interface Reward extends QuestRewardSummary {
  amount: number
  titleId?: string
  /** Absent: it is sent to the gamer outside the app. */
  give?: (to: { world: World; gamerId: string; quest: Quest }) => void
}

export interface Item {
  itemId: string
  title: string
  description: string
  type: QuestItemType
  minNum?: number
  maxNum: number
  examples?: string[]
  options?: (Omit<QuestItemOption, 'isChecked'> & { isRight?: boolean })[]
}

export interface Phase {
  phaseId: string
  phaseName: string
  rewards: Reward[]
  items: Item[]
}

export interface Quest {
  questId: string
  gameId: string
  categoryId: string
  title: string
  /** Absent: the platform. */
  publisher?: string
  /** HTML. */
  content: string
  /** Absent: claiming has no end. */
  claimEndsAt?: number
  deliveryStartsAt?: number
  deliveryEndsAt?: number
  claimCount: number
  claimMaxNum?: number
  conditions: Condition[]
  needsRealName?: boolean
  /** A phase opens when the one before it is rewarded. */
  isInOrder: boolean
  phases: Phase[]
  rewardLevel: number
  difficultyLevel: number
  /** Shown in the home feed. */
  isRecommend?: boolean
  isTakenDown?: boolean
}

/** What a gamer has handed in for an item. */
export interface Answer {
  text: string
  files: QuestItemFile[]
  /** The labels of the chosen options. */
  chosen: string[]
}
export interface Submission extends Answer {
  status: 'PENDING' | 'APPROVED' | 'REJECTED'
  sentAt: number
  reason?: string
}

export interface Claim {
  quest: Quest
  gamerId: string
  /** By the id of the item. */
  submissions: Map<string, Submission>
  /** What came for each finished phase. */
  rewarded: Map<Phase, Reward[]>
}

export const rewardsOf = ({ phases }: Quest) => phases.flatMap(({ rewards }) => rewards)
export const givesTitle = (quest: Quest, titleId: string) => rewardsOf(quest).some(reward => reward.titleId === titleId)
export const itemsOf = ({ phases }: Quest) => phases.flatMap(({ items }) => items)
