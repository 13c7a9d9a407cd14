import { config } from '@/config'

const FOREIGN_PLAYER = 'https://player.bilibili.com/'

/**
 * The address of a linked video's player, which is stored without its scheme; empty for any other page. A post's author
 * can send whatever they like, and a page of this app would run as its reader.
 */
export function playerAddress(videoUrl: string): string {
  const own = new URL(config.videoPlayerUrl, location.href)
  const address = `${videoUrl.startsWith(`${own.host}/`) ? own.protocol : 'https:'}//${videoUrl}`
  if (!URL.canParse(address)) return ''
  const { href } = new URL(address)
  return href.startsWith(own.href) || href.startsWith(FOREIGN_PLAYER) ? href : ''
}

/** The foreign player reads its storage as it starts. The app's own player must not reach that of the app. */
export const sandboxOf = (address: string) =>
  `allow-scripts allow-presentation${address.startsWith(FOREIGN_PLAYER) ? ' allow-same-origin' : ''}`
