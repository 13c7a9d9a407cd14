import type { NotifyType, UnreadNotifyPoints } from '@/api/inbox'

/** The counter of each kind; "" stands for all kinds. */
export const counters: Record<NotifyType | '', keyof UnreadNotifyPoints> = {
  '': 'allRedPoint',
  skillSrv: 'skillsrvRedPoint',
  quest: 'questRedPoint',
  qvp: 'qvpRedPoint',
  wallet: 'walletRedPoint',
  group: 'groupRedPoint',
  club: 'clubRedPoint',
}

/** The counts after one notification of this kind has been read. */
export function lowerPoints(points: UnreadNotifyPoints, type: NotifyType): UnreadNotifyPoints {
  const lowered = { ...points }
  for (const counter of [counters[type], counters['']]) if (lowered[counter]) lowered[counter]--
  return lowered
}
