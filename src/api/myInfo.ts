import type { Tag } from './gamer'
import type { GamerMarkInfo } from './member'

/** "GR" is an individual gamer, "GL" a team leader. */
export type GamerType = 'GR' | 'GL'

export type OnlineStatus = 'ON' | 'OFF'

export interface LikedGame {
  gameId: string
  name: string
  logo: string
}

/** The user's own profile. */
export interface GamerBaseInfo extends GamerMarkInfo {
  gamerId: string
  /** The public UID. */
  gamerCode: string
  nickName: string
  avatar?: string
  isOfficial?: boolean
  /** Holds the PRO identity. */
  isQvp?: boolean
  /** A PRO with a contract. */
  isSign?: boolean
  gamerType?: GamerType
  /** "IN_PROGRESS" while serving orders, another code in any other state; empty without a contract. */
  acceptStatus?: string
  acceptStatusDesc?: string
  /** "男" or "女"; may also be the code "M" or "F". */
  sex?: string
  /** "1998-7-5". */
  birthday?: string
  /** The age, as a caption. */
  birthMsg?: string
  starSign?: string
  province?: string
  city?: string
  gamerTagList?: Tag[]
  likeGamesList?: LikedGame[]
  signature?: string
  voiceFile?: string
  /** Whole seconds. */
  voiceDuration?: number
  coverImg?: string
  backgroundImgs?: string[]
  skillImgs?: string[]
}

export interface MyInfoApi {
  'GET /gamer/getGamerBaseInfoForMyInfoPage': { reply: GamerBaseInfo }
  /** The user's own without a `gamerId`. */
  'GET /gamer/getGamerOnlineStatus': { input: { gamerId?: string }; reply: OnlineStatus }
  'POST /gamer/updateGamerOnlineStatus?onlineStatus=:onlineStatus': {}
}

declare module './contract' {
  interface Endpoints extends MyInfoApi {}
}
