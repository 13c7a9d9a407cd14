/** A role that a gamer plays in one game. */
export interface GameAccount {
  /** Empty in a role that is yet to be created. */
  gameAccountId: string
  gameId: string
  characterName: string
  serverName: string
}

/** The `data` of the card that the app sends once the server has recorded a role for a service group. */
export interface GameAccountMessage extends Pick<GameAccount, 'serverName' | 'characterName'> {
  businessID: 'game_account'
  desc: string
}

export interface GameAccountApi {
  'GET /gameAccount/getGameAccounts/:gameId': { reply: GameAccount[] }
  'POST /gameAccount/createGameAccount': { once: true; input: GameAccount }
  'POST /gameAccount/updateGameAccount': { input: GameAccount }
}

declare module './contract' {
  interface Endpoints extends GameAccountApi {}
}
