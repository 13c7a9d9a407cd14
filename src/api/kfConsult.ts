import type { Id, PageQuery } from './common'
import type { KfSession } from './kfSession'

export interface KfButler {
  kfId: Id
  avatar: string
  name: string
  /** The butler's reception is full. */
  isKfBusy: boolean
  receptionNum: number
  /** In percent. */
  applauseRate: number
}

export interface KfButlerList {
  kfs?: KfButler[]
  /** The chat user id of a consultation that is already open. */
  proxyKfImAccount?: string
  remainingConsultTimes?: number
}

export interface KfRatingResult {
  /** 2, 4, 6, 8 or 10. */
  ratingScore: number
  ratingScoreDes: string
  /** Empty unless the score is below 6. */
  negativeRatingReason: string
}

export interface KfRating extends KfRatingResult {
  sessionId: Id
}

export interface KfReward {
  sessionId: Id
  /** In coins. */
  amount: number
}

export interface KfGame {
  gameId: Id
  gameName: string
}

/** A rating as the butler who received it sees it. */
export interface KfAppraisal extends KfRatingResult {
  gamerAvatar: string
  gamerName: string
  createDt: string
  ratingScoreStr: string
}

interface Origin {
  gameId: Id
  scene: 'IYEEGA'
}

/** What surrounds a customer-service session: starting, rating and tipping it, and both sides' lists. */
export interface KfConsultApi {
  'GET /kf/userside/getKfList': { input: Origin; reply: KfButlerList }
  'POST /kf/userside/startSession': { input: Origin & { kfId: Id }; reply: { proxyKfImAccount?: string } }
  /** The server chooses the page size. */
  'POST /kf/userside/getSessionList': { input: Pick<PageQuery, 'pageNum'>; reply: KfSession[] }
  'GET /kf/userside/getKfNegativeRatingTypes': { reply: { name: string }[] }
  'POST /kf/userside/rating': { input: KfRating }
  /** HTML. */
  'GET /kf/userside/getNegativeRatingHandleResult/:sessionId': { input: { sessionId: Id }; reply: string }
  'GET /kf/userside/getDefaultBountyAmounts': { reply: number[] }
  'POST /kf/userside/reward': { once: true; input: KfReward; reply: boolean }

  'POST /kf/kfside/getMyServiceList': { input: PageQuery; reply: KfSession[] }
  'GET /kf/kfside/getKfGames': { reply: KfGame[] }
  /** Takes the game's record as it was received, and replies with all its ratings. */
  'POST /kf/kfside/getMyAppraisals': { input: Partial<KfGame>; reply: KfAppraisal[] }
}

declare module './contract' {
  interface Endpoints extends KfConsultApi {}
}
