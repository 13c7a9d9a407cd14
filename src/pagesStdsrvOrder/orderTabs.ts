/*
 * Settles which sides of the order list a user sees, and finds the count and the search hint for a
 * side and kind. `COUNT_FIELDS` maps each pair to its server field, and `offeredTabs` reads the
 * seller's counts through the same lookup.
 */
import type { InProgressOrderCounts } from '@/api/c2cOrder'
import type { GamerIdentityInfo } from '@/api/gamerCenter'

export const TAB_TYPES = { consumer: 'consumer', provider: 'provider' } as const
export const KINDS = ['c2c', 'std'] as const
export type Side = keyof typeof TAB_TYPES
export type Kind = (typeof KINDS)[number]

const COUNT_FIELDS = {
  consumer: { c2c: 'c2cOrderNum', std: 'srvOrderNum' },
  provider: { c2c: 'c2cOrderAcceptOrderNum', std: 'srvOrderAcceptOrderNum' },
} as const

export const countOf = (counts: InProgressOrderCounts | undefined, side: Side, kind: Kind) =>
  counts?.[COUNT_FIELDS[side][kind]] ?? 0

/** The seller's side comes first for a signed gamer, and for anybody who still has orders to serve. */
export function offeredTabs(counts: InProgressOrderCounts | undefined, identity?: GamerIdentityInfo): Side[] {
  // Missing counts read as 0, so until they are there the identity alone decides.
  const isSeller =
    (identity?.isSign && identity.gamerType === 'GR') || KINDS.some(kind => countOf(counts, 'provider', kind))
  return isSeller ? ['provider', 'consumer'] : ['consumer']
}

export const searchPlaceholder = (side: Side, kind: Kind) =>
  `${side === 'provider' ? '客户' : 'vazUZE'}昵称/${kind === 'std' ? '订单编号/服务名称' : '客户UID/服务名称/订单号'}`
