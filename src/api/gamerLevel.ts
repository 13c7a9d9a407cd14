import type { PageQuery } from './common'

/** A gamer's level in one game. */
export interface GamerGameLevel {
  achievementId: string
  gameId: string
  gameLogo: string
  gameName: string
  /** 0 until the first level is reached. */
  levelIndex: number
  totalExp: number
  /** No greater than `totalExp` at the top level. */
  nextLevelIndexExpRequired: number
  /** The gamer wears it. */
  isShow: boolean
}

export interface GamerLevelList {
  gamerInfo: { gamerAvatar: string; gamerName: string }
  gamerLevels: GamerGameLevel[]
  showGamerLevels: GamerGameLevel[]
}

/** A game in which the user has no level yet. */
export interface RecommendedLightGame {
  gameId: string
  gameLogo: string
  gameName: string
  /** How many gamers have one, formatted. */
  lightGamerNumStr: string
}

export interface GameLevelTable {
  gameName: string
  /** The logged-in user's. */
  gamerLevelInfo?: { gamerAvatar: string; gamerName: string; levelLogo?: string; currentExp: number; nextExp: number }
  levelInfos?: { levelLogo: string; requireExp: number }[]
}

export interface GamerExpDetail {
  source: string
  createDt: string
  exp: number
}

export interface GamerLevelApi {
  /** Without `gamerId`, the user's own. */
  'POST /gamerExp/getGamerLevelList': { input: { gamerId?: string }; reply: GamerLevelList }
  'POST /gamerExp/setShowGamerLevel/:achievementId': { reply: boolean }
  'POST /gamerExp/removeShowGamerLevel/:achievementId': { reply: boolean }
  'POST /gamerExp/pageExpDetail': { input: PageQuery & { gameId: string }; reply: GamerExpDetail[] }
  /** Unlike other lists, it calls its page number `pagesNum`. */
  'POST /game/pagedQueryRecommendLightGames': {
    input: { pagesNum: number; pageSize: number }
    reply: RecommendedLightGame[]
  }
  'GET /gamer/getGamerLevelAndExpForGame/:gameId': { reply: GameLevelTable }
}

declare module './contract' {
  interface Endpoints extends GamerLevelApi {}
}
