import { storage } from '@shell/storage'

const memory = new Map<string, unknown>()
const fullKey = (key: string) => `local_cache_${key}`

/** Persistent values with an in-memory copy. Falsy values read as absent. */
export const cache = {
  get<T>(key: string, fallback: T | null = null): T | null {
    const value = memory.get(key) || storage.get(fullKey(key))
    if (!value) return fallback
    memory.set(key, value)
    return value as T
  },
  set(key: string, value: unknown) {
    memory.set(key, value)
    storage.set(fullKey(key), value)
  },
  remove(key: string) {
    memory.delete(key)
    storage.remove(fullKey(key))
  },
  /** Forgets the copies of values whose stored ones are gone. */
  forgetCopies: () => memory.clear(),
}
