import { removeTempFile, saveFile } from '@shell/files'
import { download } from '@shell/network'
import type { SentFile } from '@/api/chat'
import { fileAddress } from './media'

const TIMEOUT = 600_000

/** Fetches a message's file and saves it. A plain link would open any web page that the sender passes off as a file. */
export async function downloadFile({ url, name }: SentFile) {
  const address = fileAddress(url)
  if (!address) throw new Error('not a file address')
  const { status, file } = await download(address, TIMEOUT)
  try {
    if (status !== 200) throw new Error(`download failed with ${status}`)
    await saveFile(file.path, name || file.name)
  } finally {
    removeTempFile(file.path)
  }
}
