import { config } from '@/config'

/**
 * The address of a linked video's player, which is stored without its scheme; empty for any other page. A post's author
 * can send whatever they like, and a page of this app would run as its reader.
 */
export function playerAddress(videoUrl: string): string {
  const own = new URL(config.videoPlayerUrl, location.href)
  const address = `${videoUrl.startsWith(`${own.host}/`) ? own.protocol : 'https:'}//${videoUrl}`
  if (!URL.canParse(address)) return ''
  const { href, hostname } = new URL(address)
  return href.startsWith(own.href) || /(^|\.)(bilibili\.com|b23\.tv)$/.test(hostname) ? href : ''
}
