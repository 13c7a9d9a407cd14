import type { GameInfo } from '@/api/game'

/** The follower count after a follow or its cancellation. A rounded count ("1.2W") stays as it is. */
export const countFollower = (followNum: GameInfo['followNum'], change: 1 | -1) =>
  String(followNum).includes('W') ? followNum : Math.max(0, (Number(followNum) || 0) + change)
