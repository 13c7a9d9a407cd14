import type { Id, PageQuery } from './common'
import type { CouponScoped, SrvZone } from './stdsrvProduct'

/** A price option; `value` and `memberPrice` are coins. */
export interface SkillsrvSpec {
  id: string
  fieldName: string
  value: number
  /** Only shown; `value` is charged. */
  memberPrice?: number
}

/** Id 2 holds the detail picture, 3 the subtitle; 1 and 4 are never shown. */
export interface SkillsrvProperty {
  id: Id
  fieldName: string
  value: string
}

export interface SkillSrv {
  skillsrvId: string
  skillsrvName: string
  gamerId: string
  nickName: string
  avatar: string
  tagNameList: string[]
  defaultDesc: string
  propJsonDataDTO: { skillsrvInfo: SkillsrvProperty[]; priceRuleInfo: SkillsrvSpec[] }
  /** "1,2,3" for Monday to Wednesday. */
  orderWeekdayStr: string
  /** The hours in which orders are taken. */
  canOrderCreateDt: string
  isOrder: boolean
  orderNum: number
}

export interface SkillsrvOrderInfo {
  gameName: string
  gamerId: string
  avatar: string
  nickname: string
  priceDesSpecs: SkillsrvSpec[]
}

export type SkillsrvPriceBand = '不限' | '1-6' | '7-15' | '16-24' | '25-49' | '50以上'

export interface SkillsrvQuery extends PageQuery {
  couponId?: Id
  zoneId?: Id
  gameId?: Id
  sex?: 'M' | 'F' | ''
  priceStr?: SkillsrvPriceBand | ''
  orderBy?: 'price' | 'soldNum' | ''
  orderType?: 'asc' | 'desc' | ''
  /** The chosen entry of the filter bar, not a keyword. */
  searchKey?: 'ALL' | ''
}

export interface RecommendedSkillsrv extends Pick<SkillSrv, 'skillsrvId' | 'avatar' | 'nickName' | 'tagNameList'> {
  onlineStatus: 'ON' | 'OFF'
  defaultFieldDesc: string
  price: number
  memberPrice?: number
  /** The unit after the price. */
  orderSku: string
}

export interface SkillsrvApi {
  'GET /skillsrv/getRecommendSkillsrv': { reply: RecommendedSkillsrv[] }
  'POST /skillsrv/listSkillsrvZoneForSkillsrvList': { reply: SrvZone[] }
  'POST /skillsrv/pageSkillsrvForAppHome': { input: SkillsrvQuery; reply: SkillSrv[]; extra: CouponScoped }
  /** Refuses with "SKILLSRV_NOT_FOUND". */
  'GET /skillsrv/getSkillsrvDetailForSkillsrvList/:skillsrvId': { reply: SkillSrv }
  'GET /skillsrv/getSkillsrvDetailForCreateOrderBefore/:skillsrvId': { reply: SkillsrvOrderInfo }
}

declare module './contract' {
  interface Endpoints extends SkillsrvApi {}
}
