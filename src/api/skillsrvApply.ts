import type { Id } from './common'

export type AuditStatus = 'PENDING' | 'REJECT' | 'APPROVE'

export interface SkillsrvApplyZone {
  zoneId: string
  zoneName: string
  logoImg: string
  /** The names of the zone's service types, joined by ", ". */
  srvTypeNameExt?: string
  showRemind: boolean
  /** Who runs the game. */
  operator: string
  auditStatus?: AuditStatus | ''
}

export interface ZoneSrvtype {
  skillsrvSrvtypeId: string
  skillsrvSrvtypeName: string
  zoneSrvtypeDes: string
  /** Empty until the gamer has applied. */
  auditStatus?: AuditStatus | ''
}

export interface SkillsrvSrvtype {
  srvTypeId: string
  name: string
}

export interface PersonalSkillsrv {
  code?: string
  skillsrvZoneId: string
  srvTypeId: string
  zoneName: string
  logoImg: string
  auditStatus?: AuditStatus
  minPrice: number
  minSpecsDes: string
  isOrder: boolean
}

/** A question that a service type asks. */
export interface SkillsrvPropField {
  id: Id
  /** "textarea", "text", "img", "radio" or "voice". Other kinds are sent back unseen. */
  fieldType: string
  fieldName: string
  fieldDesc: string
  isRequired: boolean
  /** Object keys for "img" (joined by ",") and "voice", the option's label for "radio". */
  value?: string
  options?: { label: string }[]
  voiceSeconds?: number
}

export interface SkillsrvPriceRule {
  id: Id
  /** The unit that is bought. */
  fieldName: string
  min: number
  max: number
  isRequired: boolean
  /** Whole coins, as typed. */
  value?: string
}

interface SkillsrvTerms {
  srvName: string
  autoReceiveMessage: string
  cover: string
  /** Joined by ",". */
  tags: string
  /** "1,2,3" for Monday to Wednesday. */
  orderWeekdayStr: string
  /** "01:00:00" to "24:00:00". */
  orderStartDtStr: string
  orderEndDtStr: string
}

/** A type's form, with what the gamer last sent in. */
export interface SkillsrvEditDetail extends Partial<SkillsrvTerms> {
  skillsrvPropJson?: { skillsrvInfo: SkillsrvPropField[]; priceRuleInfo: SkillsrvPriceRule[] }
  rejectReason?: string
  rejectReasonDesc?: string
}

export interface SkillsrvApply extends SkillsrvTerms {
  srvTypeId: string
  skillsrvZoneId: string
  propJsonData: {
    priceRuleInfo: Pick<SkillsrvPriceRule, 'id' | 'value'>[]
    skillsrvInfo: Pick<SkillsrvPropField, 'id' | 'value' | 'voiceSeconds'>[]
  }
}

/** A gamer's own skill services. */
export interface SkillsrvApplyApi {
  'GET /skillsrvZone/listSimpleSkillsrvZoneForApply': { reply: SkillsrvApplyZone[] }
  'GET /skillsrvZone/getZoneSrvtypes/:zoneId': { reply: ZoneSrvtype[] }
  /** Refuses with "SkillsrvController.applySkillsrv.notQualified" or "….skillsrvQualsIsFull". */
  'POST /skillsrv/checkApplySkillsrv/:zoneId': {}
  'GET /skillsrv/getTags': { reply: string[] }
  'GET /skillsrv/getSkillsrvDetailForPersonalCenterSkillsrvList/:zoneId/:srvTypeId': { reply: SkillsrvEditDetail }
  /** A first application or a change. Refuses with "skillsrv.getSkillsrvDetailForPersonalCenterSkillsrvList.noPro". */
  'POST /skillsrvApply/applySkillsrv': { once: true; input: SkillsrvApply }
  'GET /skillsrv/getSkillsrvSrvtypes': { reply: SkillsrvSrvtype[] }
  'GET /skillsrv/listSkillsrvListForPersonalCenter': { input: { srvTypeId: string }; reply: PersonalSkillsrv[] }
  'POST /skillsrv/updateSkillsrvIsOrder': { input: { code: string; isOrder: boolean } }
}

declare module './contract' {
  interface Endpoints extends SkillsrvApplyApi {}
}
