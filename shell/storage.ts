import { container } from './container'

/**
 * Key-value storage. Values keep their type. When the device refuses (full, switched off),
 * the value lives on in memory, so that the app goes on until it is closed.
 */
function keyValues(place: () => Storage) {
  const memory = new Map<string, string | null>()

  function read(key: string): string | null {
    if (memory.has(key)) return memory.get(key)!
    try {
      return place().getItem(key)
    } catch {
      return null
    }
  }

  function write(key: string, text: string | null) {
    try {
      if (text === null) place().removeItem(key)
      else place().setItem(key, text)
      memory.delete(key)
    } catch (error) {
      // An older value must not come back at the next start.
      try {
        place().removeItem(key)
      } catch {
        /* nothing can be written at all */
      }
      memory.set(key, text)
      console.warn(`storage: "${key}" is kept in memory only`, error)
    }
  }

  return {
    /** The stored value; undefined when there is none or it is unreadable. */
    get<T = unknown>(key: string): T | undefined {
      const text = read(key)
      if (text === null) return undefined
      try {
        return JSON.parse(text) as T
      } catch {
        return undefined
      }
    },
    set(key: string, value: unknown) {
      write(key, value === undefined ? null : JSON.stringify(value))
    },
    remove(key: string) {
      write(key, null)
    },
    keys(): string[] {
      const stored: string[] = []
      try {
        for (let i = 0; i < place().length; i++) stored.push(place().key(i)!)
      } catch {
        /* only the memory is left */
      }
      return [...new Set([...stored, ...memory.keys()])].filter(key => read(key) !== null)
    },
  }
}

export const storage = {
  ...keyValues(() => localStorage),

  /** Hears of changes that another tab of the same browser makes. */
  onOtherTab(keys: string[], changed: () => void) {
    addEventListener('storage', event => {
      if (event.key === null || keys.includes(event.key)) changed()
    })
  },

  getAsync: async <T = unknown>(key: string) => storage.get<T>(key),
  setAsync: async (key: string, value: unknown) => storage.set(key, value),
  removeAsync: async (key: string) => storage.remove(key),
  keysAsync: async () => storage.keys(),
}

/** What belongs to one tab of a browser. A phone has no tabs, but may end the app while another one is in front: there it is kept like the rest. */
export const tabStorage = keyValues(() => (container.platform ? localStorage : sessionStorage))
