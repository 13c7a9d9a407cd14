import { container } from '@shell/container'
import { dropFile, readFile } from '@shell/files'
import { download } from '@shell/network'
import { storage } from '@shell/storage'

const keyOf = (address: string) => `IMAGE_CACHE:${address.replace(/[/?\\ #&]/g, '_')}`
/** Files that found no room to stay: they serve until the app ends. */
const passing = new Map<string, string>()
const underway = new Map<string, Promise<string>>()

async function fetchFile(address: string): Promise<string> {
  const { status, file } = await download(address)
  if (status !== 200) {
    dropFile(file.path)
    return address
  }
  try {
    const saved = await container.saveFile!(await readFile(file.path), file.name)
    await storage.setAsync(keyOf(address), saved)
    dropFile(file.path)
    return saved
  } catch {
    passing.set(address, file.path)
    return file.path
  }
}

/**
 * Pictures kept as files, each fetched once. Only a phone container keeps files for good; in a browser its own cache
 * does this work, and the answer is the address itself.
 */
export const imageFileCache = {
  isActive: () => Boolean(container.saveFile),

  /** Where the picture lies: a file on the phone, else the address itself. Never fails. */
  async get(address: string): Promise<string> {
    if (!imageFileCache.isActive()) return address
    const known = passing.get(address) ?? (await storage.getAsync<string>(keyOf(address)))
    if (known) return known
    const running =
      underway.get(address) ??
      fetchFile(address)
        .catch(() => address)
        .finally(() => underway.delete(address))
    underway.set(address, running)
    return running
  },

  /** The file is gone or unreadable. */
  drop(address: string) {
    passing.delete(address)
    storage.remove(keyOf(address))
  },
}
