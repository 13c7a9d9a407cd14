import { Refusal } from '../reply'
import type { World } from '../world'

/** Who may buy a skill service or a standard service. */
export function checkBuyer({ accounts }: World, gamerId: string) {
  const account = accounts.get(gamerId)
  if (!account?.isRealNameAuthed) throw new Refusal('gamerIsNotRealNameAuthed', '请先完成实名认证')
  checkMayTrade({ accounts }, gamerId)
}

export function checkMayTrade({ accounts }: Pick<World, 'accounts'>, gamerId: string) {
  if (accounts.get(gamerId)?.isTradeRestricted)
    throw new Refusal('gamerCash.restricted', '您已被限制交易，无法进行此项操作')
}
