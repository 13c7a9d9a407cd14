/*
 * Shapes a seller's applications for the edit form and for the list of their own services. The
 * form shows the terms last applied for, while the list prefers the approved service where there
 * is one.
 */
import type { PersonalSkillsrv, SkillsrvEditDetail } from '../../../src/api/skillsrvApply'
import { cheapest, toCoins } from '../../market/money'
import type { SkillApplication } from '../../market/skillApplications/applications'
import { toListing } from '../../market/skillApplications/terms'
import type { SkillType } from '../../market/skillApplications/types'

export function toEditDetail({ fields, priceRules }: SkillType, application?: SkillApplication): SkillsrvEditDetail {
  const terms = application?.terms
  // Answers are laid over the field definitions, and hours kept as '20:00' get their ':00' back,
  // so readTerms accepts the form when it is sent again. Without an application only the empty
  // fields remain.
  return {
    skillsrvPropJson: {
      skillsrvInfo: fields.map(field => ({ ...field, ...terms?.answers[field.id] })),
      priceRuleInfo: priceRules.map(rule => ({ ...rule, value: terms?.prices[rule.id]?.toString() })),
    },
    ...application?.rejection,
    ...(terms && {
      srvName: terms.name,
      cover: terms.cover,
      tags: terms.tags.join(),
      autoReceiveMessage: terms.autoReply,
      orderWeekdayStr: terms.weekdays.join(),
      orderStartDtStr: `${terms.hours[0]}:00`,
      orderEndDtStr: `${terms.hours[1]}:00`,
    }),
  }
}

/** The price is the one that buyers pay now, or before the first approval the one applied for. */
export function toPersonalSkillsrv(application: SkillApplication): PersonalSkillsrv {
  const { code, zone, type, terms, status, service } = application
  // Needs at least one spec, because cheapest is assumed to find one.
  const { price, fieldName } = cheapest((service ?? toListing(code, type, terms)).specs)!
  // isOrder is read from the same place that the order switch writes to: the service if there is
  // one, otherwise the application.
  return {
    code,
    skillsrvZoneId: zone.zoneId,
    srvTypeId: type.srvTypeId,
    zoneName: zone.zoneName,
    logoImg: zone.logoImg,
    auditStatus: status,
    minPrice: toCoins(price),
    minSpecsDes: `币/${fieldName}`,
    isOrder: (service ?? application).isOrder,
  }
}
