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

/** The titles on a gamer's profile. */
export interface GamerMarkInfo {
  /** Of a contracted gamer. */
  signTitle?: string
  morvaneTitle?: { icon: string; memberLevelId: string | number } | null
  isDwVip?: boolean
}

export interface MemberApi {
  'GET /morvane/member/getMyMemberInfo': { reply: MvMemberInfo }
  'GET /membercard/getMyMemberCards': { reply: MemberCardSummary[] }
}

declare module './contract' {
  interface Endpoints extends MemberApi {}
}
