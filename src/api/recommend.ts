import type { ActivityRecord } from './activity'
import type { PageQuery } from './common'
import type { PostRecord } from './post'
import type { QuestRewardSummary } from './quest'

export interface RecomQuest {
  questId: string
  questTitle: string
  questRewardSummaryList?: QuestRewardSummary[]
  questClaimCount: number
  /** 0 or absent: no limit. */
  questClaimMaxNum?: number
  gameBackgroundImg: string
  gameIcon: string
}

/** A question in short. */
export interface RecomQaEntry {
  postId: string
  postTitle: string
  rewardAmount?: number
  gameName?: string
  pvNum: number | string
}

/** One entry of the mixed recommendation page. */
export type RecomFeedEntry =
  | (PostRecord & { recommendType: 'post' })
  | { recommendType: 'quest'; quests?: RecomQuest[] }
  | { recommendType: 'activity'; activityList?: ActivityRecord[] }

export interface RecommendApi {
  'POST /hot/getRecommendV3Pages': { input: PageQuery; reply: RecomFeedEntry[] }
}

declare module './contract' {
  interface Endpoints extends RecommendApi {}
}
