import type { GameDetail } from './game'

/** A review as its author writes it. It is stored as a post of the data type "game_comment". */
export interface GameCommentPost {
  content: string
  /** Shows the author's skill service for the game with the review. */
  showSrv: boolean
  /** The phone's own names; both empty to show no phone. */
  model: string
  brand: string
  /** Keys of at most three pictures. */
  fileImgs?: string[]
}

export interface StoredGameComment extends Pick<GameCommentPost, 'content' | 'showSrv' | 'fileImgs'> {
  phoneModel?: string
}

export interface GameCommentPercentage {
  /** The user has reviewed the game. */
  isRating?: boolean
  ratingTotalCount?: number
}

export interface GameReviewApi {
  'GET /game/getGameInfoOfLibrary': { input: { gameId: string }; reply: GameDetail }
  'GET /game/getGameCommentPercentage/:gameId': { reply: GameCommentPercentage }
  'POST /game/gameComment': { once: true; input: GameCommentPost & { gameId: string } }
  'GET /game/getUpdateGamePostDetail/:postId': { reply: StoredGameComment }
  'POST /game/editGamePost': { input: GameCommentPost & { postId: string } }
  /** The name under which a phone is sold. */
  'POST /phoneMapping/getPhoneModel': { input: { model: string; brand: string }; reply: string }
  /** Whether the user offers a skill service for the game. */
  'GET /skillsrv/checkGamerIsSrvForGame/:gameId': { reply: boolean }
}

declare module './contract' {
  interface Endpoints extends GameReviewApi {}
}
