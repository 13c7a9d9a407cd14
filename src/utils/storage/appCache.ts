import { container } from '@shell/container'
import { storage } from '@shell/storage'
import { cache } from './cache'

/** What the app can fetch or work out again. Everything else in the storage is the user's. */
const CACHED = ['local_cache_', 'TIME_CONTROL_CACHE:', 'IMAGE_CACHE:', 'data_cache:']

const cachedKeys = () => storage.keys().filter(key => CACHED.some(start => key.startsWith(start)))
const bytesOf = (key: string) => new Blob([key, JSON.stringify(storage.get(key))]).size

/** The app's local cache: the phone's, and the app's own in its storage. */
export const appCache = {
  /** In bytes. */
  async size() {
    const ofPhone = (await container.cache?.size()) ?? 0
    return cachedKeys().reduce((sum, key) => sum + bytesOf(key), ofPhone)
  },
  async clear() {
    await container.cache?.clear()
    cache.clear()
    for (const key of cachedKeys()) storage.remove(key)
  },
}
