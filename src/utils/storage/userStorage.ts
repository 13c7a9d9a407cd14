import { storage } from '@shell/storage'
import { session } from '@/utils/session/session'

export const NO_USER = 'unloginuser'

/** Storage scoped to the current user. */
export const userStorage = {
  get userId() {
    return session.userInfo()?.gamerId ?? NO_USER
  },
  get: <T>(key: string): T | '' => storage.get<T>(fullKey(key)) ?? '',
  set: (key: string, value: unknown) => storage.set(fullKey(key), value),
  remove: (key: string) => storage.remove(fullKey(key)),
  getObject: <T>(key: string): T | null => storage.get<T>(fullKey(key)) || null,
  setObject: (key: string, value: object) => storage.set(fullKey(key), value),
  /** `expire`: milliseconds, or a date text. */
  setWithExpire: (key: string, value: unknown, expire: number | string) =>
    userStorage.setObject(key, { value, expire }),
  getWithExpire<T>(key: string): T | null {
    const kept = userStorage.getObject<{ value: T; expire?: number | string }>(key)
    if (!kept) return null
    if (kept.expire && Date.now() > new Date(kept.expire).getTime()) {
      userStorage.remove(key)
      return null
    }
    return kept.value
  },
  /** For a deleted account: nobody could open its drafts and unsent messages any more. */
  removeAll(userId: string) {
    for (const key of storage.keys()) if (key.startsWith(prefixOf(userId))) storage.remove(key)
  },
}

const prefixOf = (userId: string) => `user_data:${userId}:`
const fullKey = (key: string) => prefixOf(userStorage.userId) + key
