import { storage } from '@shell/storage'

const memory = new Map<string, unknown>()
const PREFIX = 'local_cache_'
const fullKey = (key: string) => PREFIX + key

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
  clear() {
    memory.clear()
    for (const key of storage.keys()) if (key.startsWith(PREFIX)) storage.remove(key)
  },
}
