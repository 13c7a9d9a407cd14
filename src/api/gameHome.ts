import type { GameDetail, GameInfo } from './game'

/** A tab of a game's home. The children of "home" switch its blocks on: "home.banner". */
export interface GameColumn {
  code: string
  name: string
  children?: GameColumn[]
}

export type HomeModule =
  'banner' | 'information' | 'strategy' | 'post' | 'gameComment' | 'booking' | 'product' | 'realPicture'

export interface GameHome extends GameDetail {
  gameColumns?: GameColumn[]
  /** The user has reserved the game. */
  isBooking?: boolean
  /** The shares of one to five stars, in percent. */
  starPercentage?: number[]
}

export interface GameTag {
  gameTagId: string
  name: string
}

/** A row of the game library, whose tags are one text. */
export type LibraryGame = Omit<GameInfo, 'tags'> & { tags?: string }

export interface GameHomeApi {
  'GET /game/getGameInfoOfLibraryV2': { input: { gameId: string }; reply: GameHome }
  'POST /game/followGame/:gameId': {}
  'POST /game/unfollowGame/:gameId': {}
  'POST /game/gameAppointment': { input: { gameId: string; scene: string } }
  'POST /game/cancelAppointment/:gameId': {}
  /** The content is HTML. */
  'GET /game/getGameToolInfo/:gameId': { reply: { content: string } | undefined }
  'GET /game/getGameTagList': { reply: GameTag[] }
  /** All games of the tag, the best first. */
  'POST /game/pageQueryLibGameListByTag': { input: { gameTagId: string }; reply: LibraryGame[] }
}

declare module './contract' {
  interface Endpoints extends GameHomeApi {}
}
