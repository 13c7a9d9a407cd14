import type { GameInfo } from './game'

/** The logged-in user as the server returns it. */
export interface UserInfo {
  gamerId: string
  nickName: string
  avatar: string
  /** The phone number of the account. */
  username: string
  likeGameId?: string
  gameInfo?: GameInfo
  /** An app store's reviewer, who sees no coupons. */
  isMarketReviewAccount?: boolean
  [more: string]: unknown
}

/** `data` of every login and phone-binding reply. */
export interface LoginResult {
  accessToken?: string
  user?: UserInfo
  isFirstLogin?: boolean
  /** Something is missing before the login is complete: a phone number or a password. */
  nextStep?: string
  sessionId?: string
}

/** New visitors, fans, replies and likes. Extra fields from the server are kept. */
export interface RedNumInfo {
  visitorNumber: number
  newFansNumber: number
  replyCommentNumber: number
  thumbsUpMeNumber: number
  [more: string]: unknown
}

/** An author's badge and its explanation. */
export interface IdentityType {
  typeLogo: string
  typeDesc: string
}

export interface Tag {
  gamerTagId: string
  name: string
}
export interface TagGroup {
  gamerTags?: Tag[]
}

export interface GamerApi {
  /** The timestamp busts caches. */
  'GET /gamer/reLogin?:now': { reply: LoginResult }
  'POST /gamer/logout': {}
  /** One-time codes that log a web page in. */
  'GET /gamer/getTemporaryTicket': { reply: string }
  'GET /auth/getTempCredential': { reply: string }
  'POST /gamer/chooseDefaultLikeGame': { input: { defaultLikeGameId: string } }
  /** Whether the partner club's account is bound. */
  'POST /gamer/checkIsDwGamer': { input: { gameId?: string }; reply: boolean }
  'GET /gamerTag/getGamerTags': { reply: TagGroup[] }
  'POST /gamer/updateGamerBaseInfoForGuidePage': {
    input: { birthday: string; sex: string; gameIdList: string[]; tagList: string[] }
  }
  /** Whether the two have an order in progress, for which their conversation stays on the list. */
  'POST /gamer/addBlacklist/:gamerId': { reply: boolean }
}

declare module './contract' {
  interface Endpoints extends GamerApi {}
}
