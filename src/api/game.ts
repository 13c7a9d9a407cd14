export interface GameInfo {
  gameId: string
  name: string
  logo: string
  icon?: string
  intro?: string
  tags?: string[]
  operator?: string
  backgroundImg?: string
  /** A large count is a rounded text: "1.2W". */
  followNum?: number | string
  hotScore?: number
  ratingTotalCount?: number
  /** 0 or missing: no score yet. */
  commentScore?: number
  commentScoreStr?: string
  /** Where to join one of the game's partner clubs. */
  dwJoinClubUrl?: string
  dorwaneClubNum?: number | string
}

export interface RealVideo {
  faceImg: string
  videoUrl: string
}

/** Screenshots and recordings of actual play. */
export interface RealGameInfo {
  realImgs?: string[]
  realVideo?: RealVideo[]
}

/** A game, and what the user has to do with it. */
export interface GameDetail {
  gameInfoVO: GameInfo
  isFollow?: boolean
  /** Has reviewed it. */
  isRating?: boolean
  realGameInfoVO?: RealGameInfo
}

/** The lists of the game switchers. */
export interface SwitchGameList {
  visitedLibGames: GameInfo[]
  recommendLibGames: GameInfo[]
  groupedLibGames: { letter: string; libraryGames: GameInfo[] }[]
}

export interface GameApi {
  'GET /game/getAllLibraryGames': { reply: SwitchGameList }
  'GET /game/getGames': { reply: GameInfo[] }
  'GET /game/listQueryMainGame': { reply: GameInfo[] }
  'GET /game/listGameForSwitchGame': { reply: GameInfo[] }
}

declare module './contract' {
  interface Endpoints extends GameApi {}
}
