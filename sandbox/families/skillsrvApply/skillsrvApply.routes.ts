/*
 * Lets a seller pick a zone and skill type, fill in the form, apply, and switch order taking on or
 * off. The applications live in the world; the routes resolve the zone, then the type within it,
 * then the caller's own application. When applying, the whole form is read before anything is
 * stored, so a refused form changes nothing.
 */
import type { SkillsrvApplyApi } from '../../../src/api/skillsrvApply'
import { skillTags, skillTypes } from '../../market/skillApplications/types'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { matches } from '../../search'
import { mustUpload } from '../../storage/mustUpload'
import { readTerms } from './readTerms'
import { toEditDetail, toPersonalSkillsrv } from './rows'

export default serve<SkillsrvApplyApi>(({ world: { catalogue, skillApplications: applications }, storage }) => ({
  'GET /skillsrvZone/listSimpleSkillsrvZoneForApply': ({ me }) =>
    catalogue.skillZones.map(zone => {
      // A zone can hold several applications of one seller, one status each. A pending one decides
      // the badge, otherwise the last in the list does; the reminder shows if any was rejected.
      // REJECT, PENDING, APPROVE gives PENDING with a reminder.
      const statuses = applications.of(me.gamerId).flatMap(one => (one.zone === zone ? one.status : []))
      return {
        zoneId: zone.zoneId,
        zoneName: zone.zoneName,
        logoImg: zone.logoImg,
        srvTypeNameExt: applications
          .typesOf(zone)
          .map(({ name }) => name)
          .join(', '),
        showRemind: statuses.includes('REJECT'),
        operator: applications.operatorOf(zone),
        auditStatus: statuses.includes('PENDING') ? 'PENDING' : statuses.at(-1),
      }
    }),
  'GET /skillsrvZone/getZoneSrvtypes/:zoneId': ({ me, input }) => {
    // The types carry the caller's own status, which is undefined where they have not applied.
    const zone = applications.mustZone(input.text('zoneId'))
    return applications.typesOf(zone).map(type => ({
      skillsrvSrvtypeId: type.srvTypeId,
      skillsrvSrvtypeName: type.name,
      zoneSrvtypeDes: type.description,
      auditStatus: applications.find(me.gamerId, zone, type)?.status,
    }))
  },
  'POST /skillsrv/checkApplySkillsrv/:zoneId': ({ me, input }) =>
    applications.checkMayApply(me.gamerId, applications.mustZone(input.text('zoneId'))),

  'GET /skillsrv/getTags': () => skillTags,
  'GET /skillsrv/getSkillsrvDetailForPersonalCenterSkillsrvList/:zoneId/:srvTypeId': ({ me, input }) => {
    const zone = applications.mustZone(input.text('zoneId'))
    // Looked up within the zone, so a type that exists only elsewhere is refused.
    const type = applications.mustType(zone, input.text('srvTypeId'))
    return toEditDetail(type, applications.find(me.gamerId, zone, type))
  },
  'POST /skillsrvApply/applySkillsrv': ({ me, input }) => {
    const zone = applications.mustZone(input.text('skillsrvZoneId'))
    const type = applications.mustType(zone, input.text('srvTypeId'))
    // Read before applying, because the pictures already in these terms may be sent again.
    const stored = applications.find(me.gamerId, zone, type)?.terms
    // The pictures of a seeded service were never uploaded.
    const kept = [
      stored?.cover,
      ...type.fields.map(({ id, fieldType }) => fieldType === 'img' && stored?.answers[id]?.value),
    ]
    // A key from the stored terms passes only as a picture. The same key sent as a voice goes
    // through mustUpload like a new file. The undefined and false entries in kept never equal a
    // key.
    const terms = readTerms(input, type, (key, scene) =>
      scene === 'skillsrvimg' && kept.includes(key) ? key : mustUpload(storage, me, key, scene),
    )
    applications.apply(me.gamerId, zone, type, terms)
  },

  'GET /skillsrv/getSkillsrvSrvtypes': () => skillTypes.map(({ srvTypeId, name }) => ({ srvTypeId, name })),
  'GET /skillsrv/listSkillsrvListForPersonalCenter': ({ me, input }) =>
    applications
      .of(me.gamerId)
      .filter(({ type }) => matches(input.text('srvTypeId'), type.srvTypeId))
      .map(toPersonalSkillsrv),
  'POST /skillsrv/updateSkillsrvIsOrder': ({ me, input }) => {
    // Finds the application only for its owner.
    const application = applications.must(input.text('code'), me.gamerId)
    const { isOrder } = input.all
    // Checks the raw value, so a missing or textual isOrder is refused instead of being read as
    // false.
    if (typeof isOrder !== 'boolean') throw new Refusal('param.error', '请选择是否接单')
    // Before the first approval there is no service yet, so the choice waits on the application.
    const holder = application.service ?? application
    holder.isOrder = isOrder
  },
}))
