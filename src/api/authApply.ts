import type { Id } from './common'
import type { EsignInfo } from './esign'
import type { GamerType } from './myInfo'

/**
 * What is applied for. The PRO identity: "GR_DL_VX" by a form for one game, "GR_DL_DW" in the partner club's app,
 * "GL_DL" by proof of a club. The contract: "GR_QY" for an individual, "GL_QY" for a team leader.
 */
export type Scene = 'GR_DL_VX' | 'GR_DL_DW' | 'GL_DL' | 'GR_QY' | 'GL_QY'

/** "APPLY" is under review; "ACTIVATING" is a team leader's contract being set up. */
export type FormStatus = 'APPLY' | 'FAIL' | 'ACTIVATING' | 'PASS'

export interface GamerIdentityStatus {
  /** Holds the PRO identity. */
  isQvp: boolean
  isSign: boolean
  avatar?: string
  gamerNickName?: string
  /** When the identity was unlocked: "2025-03-09 21:30:05". */
  qvpAuthDt?: string
  gamerType?: GamerType
  isDisableSign?: boolean
  /** Only for an individual PRO who may sign. */
  esignInfo?: EsignInfo
  /** The scene of the latest application; `status` and `failReason` belong to it. */
  type?: Scene
  status?: FormStatus
  failReason?: string
  dwJoinClubUrl?: string
}

export interface AuthFormGame {
  gameId: Id
  name?: string
  zoneName?: string
  logo?: string
  logoImg?: string
}

export interface AuthFormItem {
  /** The label, and the key of the answer. */
  name: string
  /** "img", "text" or "textarea"; any other type has no input. */
  type: string
  /** The stored answer; pictures are joined by ",". */
  value?: string
  placeHolder?: string
  /** Pictures or characters. */
  max?: number
  /** Joined by ",". */
  imgExample?: string
}

export interface AuthFormConfig {
  formId: number
  authFormConfigJsonValues?: AuthFormItem[]
  dwJoinClubUrl?: string
}

export interface AuthFormApply {
  /** -1, with nothing else, is a team leader's intent to sign. */
  formId: number
  gameId?: string
  itemList?: Pick<AuthFormItem, 'name' | 'value'>[]
}

export interface AuthApplyApi {
  'GET /authApply/getGamerIdentityStatus': { reply: GamerIdentityStatus }
  'POST /authApply/getAuthFormGames': { input: { scene: Scene }; reply: AuthFormGame[] }
  'POST /authApply/getApplyAuthForm': { input: { gameId: string; scene: string }; reply: AuthFormConfig }
  'POST /authApply/applyAuthForm': { once: true; input: AuthFormApply }
}

declare module './contract' {
  interface Endpoints extends AuthApplyApi {}
}
