import type { PageQuery } from './common'

export interface QuestRewardSummary {
  /** "XJ", "QB", "JYZ", "DJ", "PRO" and "VB" have a packaged icon; any other kind brings its `fileImg`. */
  rewardType: string
  rewardTypeName: string
  /** The amount or the item, in words. */
  des: string
  /** The same in a few characters. */
  showValue: string
  fileImg?: string
}

/** A quest in a list. Its three times are the seconds that were left when the record arrived. */
export interface QuestListItem {
  questId: string
  code: string
  /** HTML in search results. */
  title: string
  categoryName: string
  gameName: string
  /** Empty: the platform itself. */
  publisher?: string
  /** Null or absent: claiming has no end. 0: it is over. */
  claimEndDt?: number | null
  deliveryStartDt?: number | null
  deliveryEndDt?: number | null
  claimCount: number
  /** Null or absent: no limit. */
  claimMaxNum?: number | null
  /** The claim conditions in words. The user's own quests come without them. */
  qualifyList?: string[]
  rewardSummaryList?: QuestRewardSummary[] | null
  /** 0 to 5 stars. */
  rewardLevel: number
  difficultyLevel: number
}

export interface QuestApi {
  'POST /gamerQuest/pageQuestList': { input: PageQuery & { gameId?: string }; reply: QuestListItem[] }
}

declare module './contract' {
  interface Endpoints extends QuestApi {}
}
