export interface GameInfo {
  gameId: string
  name: string
  logo: string
  icon?: string
  intro?: string
  tags?: string[]
  operator?: string
  backgroundImg?: string
  followNum?: number
  hotScore?: number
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
