import { addImgPrefix, imageSuffixAvatar, type ShareData } from '@/mixins/basics'

const SHORT_TEXT = 20

/** The beginning of a text and "...". An emoji is not cut in half. */
export const teaser = (text: string) => `${text.slice(0, SHORT_TEXT).replace(/[\ud800-\udbff]$/, '')}...`

export const shorten = (text?: string | null) => (text && text.length > SHORT_TEXT ? teaser(text) : (text ?? ''))

export const commentCountText = (count?: number | null) => (count && count > 1000 ? '1000+' : String(count ?? 0))

/** The share card of a service page. */
export const invitation = (card: { nickName?: string; summary?: string; image?: string; href: string }): ShareData => ({
  title: `${card.nickName ?? ''}邀请您一起玩游戏`,
  summary: card.summary ?? '',
  imageUrl: addImgPrefix(card.image, imageSuffixAvatar),
  href: card.href,
})
