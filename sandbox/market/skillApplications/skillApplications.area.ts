import { HOUR } from '../../clock'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { cast } from '../catalogue/seeds/cast'
import { createSkillApplications, type Rejection, type SkillApplications } from './applications'

declare module '../../world/area' {
  interface Areas {
    skillApplications: SkillApplications
  }
}

const unclearCover: Rejection = {
  rejectReason: '封面图不符合要求',
  rejectReasonDesc: '封面图不够清晰，或与服务内容无关。请更换后重新提交。',
}

function seed(applications: SkillApplications, { clock }: World) {
  const zone = applications.mustZone('455')
  const apply = (gamerId: string) =>
    applications.apply(gamerId, zone, applications.mustType(zone, '5'), {
      ...applications.of(gamerId)[0]!.terms,
      name: '角色写真',
    })
  // One seller waits for a third service, another was turned down.
  clock.past(2 * HOUR, () => apply(cast.signature))
  clock.past(26 * HOUR, () => applications.reject(apply(cast.exclusive), unclearCover))
  // A service that was taken down comes back through a new review.
  for (const application of applications.all.filter(({ service }) => service?.isTakenDown))
    Object.assign(application, { status: 'REJECT', rejection: unclearCover })
}

/**
 *   /sandbox/staff/skillApplication/6141/approve
 *   /sandbox/staff/skillApplication/6141/reject    optionally `rejectReason` and `rejectReasonDesc`
 */
export default defineArea('skillApplications', world => {
  const applications = createSkillApplications(world)
  world.staff.register('skillApplication', {
    approve: code => applications.approve(applications.must(code)),
    reject(code, { text }) {
      const given = { rejectReason: text('rejectReason'), rejectReasonDesc: text('rejectReasonDesc') }
      applications.reject(applications.must(code), given.rejectReason ? given : unclearCover)
    },
  })
  seed(applications, world)
  return applications
})
