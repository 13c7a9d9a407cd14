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

/** An empty field filters nothing. */
export interface QuestFilter {
  questId?: string
  code?: string
  title?: string
  categoryId?: string
  rewardType?: string
  gameId?: string
  keyword?: string
  /** Only quests that lead to this title. */
  gamerTitleId?: string
  /** Only what suits somebody who has just claimed one of this game's quests. */
  isRecommend?: boolean
}

export type MyQuestStatus = 'INPROG' | 'FINISH' | 'EXPIR' | 'STOP'
export interface MyQuestFilter {
  status: MyQuestStatus
  categoryId?: string
  gameId?: string
  keyword?: string
}

/** What the lists can be filtered by. */
export interface QuestFilterLists {
  questCategoryList?: { categoryId: string; name: string }[]
  rewardTypeList?: { code: string; name: string }[]
  /** Only for the user's own quests. */
  gameList?: { gameId: string; name: string }[]
}

/** What the user's finished quests have brought. */
export interface MyQuestStat {
  finishQuestNum: number
  rewardCash: number
  rewardExpStr: string
  rewardGamerTitleNum: number
  rewardMerchNum: number
}

export interface QuestReward {
  rewardType: string
  fileImg?: string
  des?: string
  rewardName: string
}

export type QuestItemType = 'TXT' | 'IMG' | 'VIDEO' | 'FILE' | 'RADIO' | 'MUCH'

/** What a quest asks for, as a step of its phase. */
export interface QuestStep {
  itemId: string
  questId: string
  title: string
  /** Absent while nothing can be handed in. */
  submitStatus?: 'WAIT_SUBMIT' | 'SUBMIT_FAILED' | 'FINISH_SUBMIT'
}

export interface QuestPhase {
  phaseId: string
  phaseName: string
  isRewardFinish: boolean
  questRewardList?: QuestReward[]
  questItemList?: QuestStep[]
  /** Which button the page shows: any other value shows none. */
  taskBtu?:
    | 'CLAIM_QUEST'
    | 'BEFORE_DELIVERY_START'
    | 'WAIT_FINISH_LAST_PHASE'
    | 'WAIT_SUBMIT'
    | 'SUBMIT'
    | 'WAIT_SEND_REWARD'
    | 'AWARDED'
  taskBtuName?: string
}

/** A quest as this user sees it. Its three times are the seconds that were left when the record arrived. */
export interface QuestDetail {
  questId: string
  questStatus?: 'WAIT_CLAIM' | 'CLAIM_EXPIR' | MyQuestStatus
  questStatusName: string
  claimEndDt?: number | null
  deliveryStartDt?: number | null
  deliveryEndDt?: number | null
  title: string
  gameId: string
  gameName: string
  categoryName: string
  code: string
  /** HTML. */
  content: string
  /** A phase opens when the one before it is rewarded. */
  isDeliverInOrder: boolean
  questPhaseDetailVoList: QuestPhase[]
}

export type QuestConditionType =
  'TITLE' | 'WECHAT' | 'DW' | 'HLB' | 'CLUBLEVEL' | 'EXPLEVEL' | 'OS' | 'GAMERIDENTITY' | 'GAMER' | 'QUEST' | 'VB'

export interface QuestConditionItem {
  conditionName: string
  isSatisfy: boolean
  /** Where the user can meet it: any link. */
  url?: string
  /** A quest whose completion meets it. */
  questId?: string
  /** Of a title. */
  titleLogo?: string
}

/** A club that can claim the quest. */
export interface QuestClub {
  clubId: string
  clubName: string
  clubLevel: string
  clubAvatar: string
}

export interface QuestCondition {
  /** The known kinds; the server may add others. */
  type: QuestConditionType | (string & {})
  satisfyType: 'ALL' | 'ANY'
  itemVos: QuestConditionItem[]
  clubs?: QuestClub[]
}

/** With a chosen club, its fields stand beside the id. */
export type QuestClaimRequest = { questId: string } & Partial<QuestClub>

export interface QuestAuditFailure {
  reviewMsg: string
  questItemId: string
}

export interface QuestItemExample {
  title: string
  description: string
  type: QuestItemType
  minNum?: number
  maxNum?: number
  imagePaths?: string[]
  /** The item's place among those of its quest, if it was asked for. */
  pageNum?: number
  totalCount?: number
  prevItemId?: string
  nextItemId?: string
}

export interface QuestItemFile {
  fileName: string
  fileId: string
  /** The object key. */
  fileUrl: string
}

export interface QuestItemOption {
  /** The label, which also identifies it. */
  option: string
  txt: string
  img?: string
  isChecked: boolean
}

/** What an item asks for, with the answer given before. */
export interface QuestItemDetail {
  itemId: string
  questId: string
  title: string
  description: string
  type: QuestItemType
  /** Files, or characters. */
  minNum?: number
  maxNum: number
  content?: string
  itemsContentVos?: QuestItemFile[]
  optionContentVos?: QuestItemOption[]
}

export interface QuestSubmitRequest {
  itemId: string
  type: QuestItemType
  txtContent: string
  fileContents: QuestItemFile[]
  optionContents: QuestItemOption[]
}

export interface QuestApi {
  'POST /gamerQuest/getQuestCategoryAndRewardList': { input: { isMy: boolean }; reply: QuestFilterLists }
  'POST /gamerQuest/pageQuestList': { input: Partial<PageQuery> & QuestFilter; reply: QuestListItem[] }
  'POST /gamerQuest/pageMyQuestList': { input: Partial<PageQuery> & MyQuestFilter; reply: QuestListItem[] }
  'GET /gamerQuest/getMyQuestStat': { reply: MyQuestStat }

  'GET /gamerQuest/getQuestDetail/:questId': { reply: QuestDetail }
  /** An empty list: anybody may claim it. */
  'GET /gamerQuest/getQuestConditionPre/:questId': { reply: QuestCondition[] }
  'POST /gamerQuest/claimQuest': { input: QuestClaimRequest }

  'POST /gamerQuest/getQuestItemExample': { input: { itemId: string; isPagination: boolean }; reply: QuestItemExample }
  'GET /gamerQuest/getQuestItemDetail/:itemId': { reply: QuestItemDetail }
  'GET /gamerQuest/getAuditFailureReason/:itemId': { reply: QuestAuditFailure }
  'POST /gamerQuest/submitQuest': { input: QuestSubmitRequest }
}

declare module './contract' {
  interface Endpoints extends QuestApi {}
}
