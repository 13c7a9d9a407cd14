import type { PageQuery } from './common'

interface ListedGamer {
  gamerId: string
  nickName: string
  avatar: string
  sex?: string
}

export interface LeaderboardEntry extends ListedGamer {
  tags?: string[]
}

export interface GamerLeaderboard {
  name: string
  /** First place first. */
  gamerList?: LeaderboardEntry[]
}

export interface GamerListItem extends ListedGamer {
  birthMsg?: string
  starSign?: string
  /** The games' icons. */
  games?: string[]
}

/** A featured banner. */
export interface GamerExcellent {
  faceImg: string
  link: string
}

export interface GamerListQuery extends PageQuery {
  /** Overall, newest or most popular. */
  orderBy: 'zh' | 'xj' | 'rq'
  keyword: string
  sexs?: string[]
  starSigns?: string[]
}

export interface RankingApi {
  'GET /ranking/getRankingLists': { reply: GamerLeaderboard[] }
  'GET /gamer/getGamerExcellents': { reply: GamerExcellent[] }
  'POST /gamer/getGamers': { input: GamerListQuery; reply: GamerListItem[] }
}

declare module './contract' {
  interface Endpoints extends RankingApi {}
}
