import type { MvLevelCode } from '../../../src/api/member'
import { Refusal } from '../../reply'
import type { World } from '../../world'
import { levelAt } from './levels'

/** The gamer's level in the member programme, if the account is bound to it. */
export const memberLevelOf = ({ accounts, members }: World, gamerId: string): MvLevelCode | undefined =>
  accounts.get(gamerId)!.linkedAccounts.member ? levelAt(members.growthOf(gamerId)) : undefined

/** The same for the programme's own routes, which refuse other accounts. The first call opens the member's records. */
export function mustBeMember(world: World, gamerId: string): MvLevelCode {
  const level = memberLevelOf(world, gamerId)
  if (!level) throw new Refusal('mv_bind_require', '请先绑定Morvane账号')
  world.members.join(gamerId)
  return level
}
