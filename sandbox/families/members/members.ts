import { Refusal } from '../../reply'
import type { World } from '../../world'
import { memberLevelOf } from '../../world/accounts'

/** The gamer's level in the member programme; refuses an account that isn't bound to it. */
export function mustBeMember(world: World, gamerId: string) {
  const level = memberLevelOf(world.accounts.get(gamerId)!)
  if (!level) throw new Refusal('mv_bind_require', '请先绑定Morvane账号')
  return level
}
