import type { GameInfo } from './game'

/** The state in the partner member programme. */
export interface MvMemberInfo {
  memberLv?: string | null
  endDt?: string | null
  /** How many privileges the level has. */
  privilegeNumber?: number | null
}

/** One of the user's partner club cards. */
export interface MemberCardSummary {
  cardId: string
  cardTypeName: string
  isExpired?: boolean
  endDt?: string | null
  cardBenefitsNum?: number | null
}

export interface CardBenefit {
  logo: string
  title: string
  content: string
  networkUrl?: string
}

export interface MemberCardDetail {
  simpleGamer?: { avatar: string; nickName: string }
  simpleCard?: Pick<MemberCardSummary, 'cardTypeName' | 'endDt'>
  /** The benefits in this app. */
  qvpRights?: CardBenefit[]
  /** The benefits at the club. */
  dwRights?: CardBenefit[]
  cardDes?: string
  /** A link for the club's own app. */
  dwNetworkUrl?: string
}

/** The titles on a gamer's profile. */
export interface GamerMarkInfo {
  /** Of a contracted gamer. */
  signTitle?: string
  morvaneTitle?: { icon: string; memberLevelId: string | number } | null
  isDwVip?: boolean
}

/** The member's line in the home of a game that the programme operates. */
export interface MvUnionCardInfo {
  isBind: boolean
  memberAvatar?: string
  memberLv?: string
  /** The level's emblem. */
  memberLogo?: string
  /** The game sells benefit cards. */
  haveBenefitCard?: boolean
  /** The user holds one of them. */
  isOpen?: boolean
  cardGiftClaimDes?: string
}

/** A role of the member's account in one game. */
export interface MvGameRole {
  roleId: string
  roleName: string
  serverId: string
  serverName: string
  /** The account that the role belongs to. */
  userId: string
}

/** The role that gets what the member claims or buys for its game. */
export interface MvDefaultRoleInfo extends MvGameRole {
  gameLogo?: string
  gameName?: string
}

export interface MvUserDefaultInfo {
  gameId: string
  defaultServerId: string
  defaultServerName: string
  defaultRoleId: string
  defaultRoleName: string
}

export interface MemberApi {
  'GET /morvane/getMvRole/:gameId': { reply: MvGameRole[] }
  'GET /morvane/getMvUserDefaultInfo/:gameId': { reply: MvDefaultRoleInfo | null }
  'POST /morvane/saveMvUserDefaultInfo': { input: MvUserDefaultInfo }
  /** The gift page adds the role's account, written in lower case. */
  'POST /morvane/saveClaimGiftRoleInfo': { input: MvUserDefaultInfo & { userid?: string } }
  'GET /morvane/getMemberUnionCardInfo/:gameId': { reply: MvUnionCardInfo }
  'GET /morvane/member/getMyMemberInfo': { reply: MvMemberInfo }
  'GET /membercard/getMyMemberCards': { reply: MemberCardSummary[] }
  'GET /membercard/getMyMemberCardDetail/:cardId': { reply: MemberCardDetail }
  /** The games that have a shop. */
  'GET /morvane/getMorvaneGames': { reply: GameInfo[] }
}

declare module './contract' {
  interface Endpoints extends MemberApi {}
}
