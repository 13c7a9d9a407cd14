import { DAY } from '../../clock'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'
import { createApplications, type Applications } from './applications'
import { CLUB_APP_FORM, forms, INTENT, type Form } from './forms'
import { createSignings, type Signings } from './signings'
import { registerStaff } from './staff'

declare module '../../world/area' {
  interface Areas {
    contracts: { applications: Applications; signings: Signings }
  }
}

/** Gamers on their way to a contract. 20001 may apply at once, and 20025 may sign. */
export const applicants = {
  rejected: '20013',
  /** Has applied in the partner club's app. */
  fromClubApp: '20019',
  /** A team leader whose intent to sign was rejected. */
  rejectedLeader: '20023',
  /** A PRO who may not sign. */
  barred: '20027',
} as const

function seed({ accounts, staff }: World, applications: Applications) {
  function apply(gamerId: string, form: Form) {
    const account = accounts.get(gamerId)!
    account.isRealNameAuthed = true
    account.linkedAccounts.club ??= `club-${gamerId}`
    const answerTo = (type: string) => (type === 'img' ? picture('scene', 24, 1362, 720) : '破晓')
    applications.submit(gamerId, form, new Map(form.items.map(({ name, type }) => [name, answerTo(type)])))
  }
  const individual = forms.find(({ scene }) => scene === 'GR_DL_VX')!
  const leader = forms.find(({ scene }) => scene === 'GL_DL')!

  apply(applicants.rejected, individual)
  applications.reject(applicants.rejected, '截图中看不清游戏昵称和段位，请重新上传清晰的个人主页截图。')

  apply(applicants.fromClubApp, CLUB_APP_FORM)

  apply(applicants.rejectedLeader, leader)
  applications.approve(applicants.rejectedLeader)
  applications.submit(applicants.rejectedLeader, INTENT)
  applications.reject(applicants.rejectedLeader, '俱乐部的活跃成员不足10人，暂时无法签约。')

  apply(applicants.barred, individual)
  applications.approve(applicants.barred)
  staff.act('contract', applicants.barred, 'bar')
}

export default defineArea('contracts', world => {
  const applications = createApplications(world)
  const signings = createSignings(world, applications)
  registerStaff(world, applications, signings)
  world.clock.past(2 * DAY, () => seed(world, applications))
  return { applications, signings }
})
