import type { PostMediaInfo } from '@/api/post'
import { config } from '@/config'
import { sizeOfKey } from '@/utils/media/objectKey'
import { twoDigits } from '@/utils/text'

/** "01:15", or "1:02:05" from an hour on. */
export function durationText(seconds = 0): string {
  if (!seconds) return ''
  const hours = Math.floor(seconds / 3600)
  return `${hours ? `${hours}:` : ''}${twoDigits(Math.floor(seconds / 60) % 60)}:${twoDigits(Math.floor(seconds) % 60)}`
}

export function isPortrait({ posterUrl, width = 0, height = 0 }: Partial<PostMediaInfo>): boolean {
  const size = sizeOfKey(posterUrl) ?? { width, height }
  return size.height > size.width
}

/** Another platform's picture comes through our server. */
export function posterAddress({ source, posterUrl }: Partial<PostMediaInfo>): string {
  if (source === 'bilibili') return `${config.apiUrl}image_forward/?path=${encodeURIComponent(posterUrl ?? '')}`
  return source === 'velt' ? (posterUrl ?? '') : ''
}
