import type { BenefitCardGiftItem } from './benefitCard'
import type { Id, PageQuery } from './common'
import type { GameInfo } from './game'

/** The levels of the partner member programme, from lowest to highest. */
export type MvLevelCode = 'M1' | 'M2' | 'V1' | 'V2' | 'V3' | 'V4' | 'V5'

/** The state in the partner member programme. */
export interface MvMemberInfo {
  memberLv?: string | null
  /** The growth value, and how much the next level requires. */
  totalGrw?: number | null
  grwRequired?: number | null
  /** What the gift bags claimed within the year are worth. */
  priceOfClaimYear?: Id | null
  endDt?: string | null
  /** How many privileges the level has. */
  privilegeNumber?: number | null
}

export interface MvPrivilege {
  name: string
  logo: string
  intro: string
  isUnlock: boolean
  /** "SRV" opens its link; any other privilege asks for a game first. */
  type: string
  /** A page, perhaps without its first slash, or a web address. */
  jumpUrl?: string
  giftbagType?: string
}

/** A level with its looks. Colours are CSS colours. */
export interface MvMemberLevel {
  memberLevel: string
  /** The member is above this level, at it, or below it. */
  lockStatus: 'LESS' | 'EQUAL' | 'MAX'
  privilegeNum?: number
  /** The next level. */
  highLevel?: string
  levelIcon?: string
  pageBackgroundImg?: string
  /** The level's title. */
  levelBackgroundImg?: string
  /** Above and below the privileges. */
  privilegeImg?: string
  introImg?: string
  privilegeLockImg?: string
  lvTabSelectedImg?: string
  lvTabSelectedFontColor?: string
  lvTabFontColor?: string
  grwFontColor?: string
  /** The progress bar's track and fill. */
  expBgColor?: string
  expColor?: string
  /** Behind the privileges, from top to bottom. */
  privilegeBgColor?: string
  privilegeBgChangeColor?: string
  privilegeFontColor?: string
  privileges?: MvPrivilege[]
}

export interface MvGrowthRecord {
  type: string
  createDt: string
  grw: Id
}

export interface MvGiftClaimRecord {
  giftbagName: string
  createDt: string
}

/** A page of claims, with the year's summary. */
export interface MvGiftClaimList {
  claimGiftbags?: MvGiftClaimRecord[] | null
  year?: string
  claimNum?: number
  claimPrice?: Id
  yearClaimPrice?: Id
  memberLevel?: string
  /** The level's. */
  logo?: string
}

export type MvGiftbagItem = BenefitCardGiftItem

export interface MvGiftbag {
  giftbagId: string
  giftbagName: string
  /** It can be claimed now. */
  isClaim: boolean
  giftbagItems: MvGiftbagItem[]
  /** Of a level's gift bag. */
  memberLevel?: string
}

/** A game of the programme, with the role that gets its gifts. */
export interface MvGiftGame extends Partial<Pick<MvGameRole, 'roleId' | 'roleName' | 'serverId' | 'serverName'>> {
  gameId: string
  name: string
  icon?: string
  backgroundImg?: string
}

export interface MvGiftPrivileges {
  games?: MvGiftGame[]
  exclusiveGiftbags?: MvGiftbag[]
  /** One gift bag for each day of logging in in a row. */
  loginGiftbags?: { loginDays?: number; giftbags?: MvGiftbag[] }
  levelGiftbags?: MvGiftbag[]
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
  'GET /morvane/member/getLevels': { reply: MvMemberLevel[] }
  /** The games of the programme, or those with gift bags of a kind. */
  'GET /morvane/getAllEnableGames': { input: { giftbagType?: string }; reply: GameInfo[] }
  'GET /morvane/member/getMemberPrivilegesOfGame/:gameId': { reply: MvGiftPrivileges }
  'POST /morvane/member/receiveGiftbag': { input: { giftbagId: string }; reply: MvGiftbagItem[] }
  /** `startDt`: "2025-03-09", or empty. */
  'POST /morvane/member/getMyGifts': { input: PageQuery & { gameId: string; startDt: string }; reply: MvGiftClaimList }
  'POST /morvane/member/getMyGrwList': { input: PageQuery; reply: { totalGrw?: number; details?: MvGrowthRecord[] } }
  'GET /morvane/member/grwRules': { reply: { content: string } }
  'GET /membercard/getMyMemberCards': { reply: MemberCardSummary[] }
  'GET /membercard/getMyMemberCardDetail/:cardId': { reply: MemberCardDetail }
  /** The games that have a shop. */
  'GET /morvane/getMorvaneGames': { reply: GameInfo[] }
}

declare module './contract' {
  interface Endpoints extends MemberApi {}
}
