import { mustExist } from '../../reply'
import type { World } from '../../world'
import type { Applications } from './applications'
import type { Signings } from './signings'

/**
 * Each takes a gamer's id:
 *
 *   /sandbox/staff/application/20005/approve      and /reject with a `reason`; /activate signs an approved team leader
 *   /sandbox/staff/contract/20002/outdate         the seller has to sign again
 *   /sandbox/staff/contract/20025/bar             and /unbar
 */
export function registerStaff({ staff, accounts, catalogue }: World, applications: Applications, signings: Signings) {
  staff.register('application', {
    approve: applications.approve,
    reject: (id, input) => applications.reject(id, input.text('reason') || '提交的资料不符合要求，请修改后重新申请。'),
    activate: applications.activate,
  })
  staff.register('contract', {
    outdate: id => void (catalogue.mustSeller(id).contract = 'NEED_RESIGN'),
    bar(id) {
      mustExist(accounts.get(id), `No gamer has the id "${id}"`)
      signings.bar(id)
    },
    unbar: id => void signings.barred.delete(id),
  })
}
