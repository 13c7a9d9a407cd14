import type { PostRecord } from './post'
import type { QuestListItem } from './quest'
import type { StdsrvProductItem } from './stdsrvProduct'

/** What a search looks for. */
export type SearchType = 'game' | 'post' | 'srvproduct' | 'quest' | 'gamer'

export interface GlobalSearchRequest {
  /** From 1. A page holds ten hits. */
  pageNum: number
  keyword: string
  type: SearchType
}

/** Names and titles in hits are HTML, with the matches highlighted. */
export interface SearchGameItem {
  gameId: string
  logo: string
  name: string
  tags?: string
  intro?: string
}

export interface SearchGamerItem {
  gamerTargetId: string
  avatar?: string
  nickName: string
  signature?: string
  isOfficial?: boolean
  /** "single" and "mutual": the user follows this gamer. */
  followStatus?: 'single' | 'mutual' | 'non'
}

/** The hits lie under the key of the requested type. */
export interface GlobalSearchReply {
  gameList?: SearchGameItem[]
  postList?: PostRecord[]
  srvProductList?: StdsrvProductItem[]
  questList?: QuestListItem[]
  gamerList?: SearchGamerItem[]
}

export interface RecommendGamerItem {
  gamerId: string
  gamerAvatar: string
  gamerName: string
}

export interface SearchApi {
  'POST /search/globalSearch': { input: GlobalSearchRequest; reply: GlobalSearchReply }
  'GET /search/listQuerySearchHistory/all': { reply: string[] }
  'GET /search/listQueryHotSearchKeyword': { reply: string[] }
  'POST /search/removeSearchHistory': { input: { type: 'single' | 'all'; keyword?: string } }
  'GET /gamer/listQueryLastTenRecommendGamer': { reply: RecommendGamerItem[] }
}

declare module './contract' {
  interface Endpoints extends SearchApi {}
}
