import { tabStorage } from './storage'

const KEY = 'restartedAt'
const PAUSE = 60_000

/**
 * For code that several tries haven't brought: Chromium 133 and older ask for a lost file again only after a restart. The
 * open pages stay. Returns false if that has just been tried.
 */
export function restart(): boolean {
  if (Math.abs(Date.now() - (tabStorage.get<number>(KEY) ?? 0)) < PAUSE) return false
  tabStorage.set(KEY, Date.now())
  location.reload()
  return true
}
