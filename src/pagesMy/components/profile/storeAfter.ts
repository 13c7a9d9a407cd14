import type { UserInfo } from '@/api/gamer'
import { session } from '@/utils/session/session'

/** Copies a saved change into the stored user, unless somebody else has logged in meanwhile. */
export async function storeAfter(save: Promise<unknown>, changes: Partial<UserInfo>) {
  const { generation } = session
  await save
  if (generation === session.generation) session.updateUser(changes)
}
