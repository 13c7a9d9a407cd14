import type { PostRecord } from '@/api/post'

/** What a card is known by across refreshes. An advert may come without a `postId`. */
export const cardKey = ({ postId, adInfo }: PostRecord) => String(postId || `ad-${adInfo?.adId}`)
