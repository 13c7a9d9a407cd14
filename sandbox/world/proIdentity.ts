import type { Gamer, World } from '.'

/** Whether a gamer is a PRO, of which kind, and whether with a contract. */
export function proIdentityOf({ accounts }: World, { gamerId, identity }: Gamer) {
  const gamerType = accounts.get(gamerId)!.gamerType ?? (identity && 'GR')
  return { isQvp: !!gamerType, isSign: !!identity, gamerType }
}
