import type { GameAccount } from '../../../src/api/gameAccount'
import type { Product, ProductSku, StandardReview } from '../catalogue'
import type { Coupon } from '../coupons'
import type { Hold } from '../ledger'
import type { Stateful } from '../lifeCycle'
import type { Refund } from '../refunds.area'
import type { State } from './states'

export type Side = 'buyer' | 'gamer' | 'staff'

/** One gamer's time in an order. */
export interface Acceptance {
  orderAcceptId: string
  gamerId: string
  createdAt: number
  startedAt?: number
  proof?: { text: string; images: string[] }
  removedAt?: number
}

export interface Order {
  orderId: string
  sku: ProductSku
  coupon?: Coupon
  /** Its `amount` is what the buyer paid. */
  hold: Hold
  remark: string
  createdAt: number
  /** Newest first. */
  acceptances: Acceptance[]
  /** When the wait for the automatic finish began; it moves on by the length of every interruption. */
  autoFinishFrom?: number
  finishedAt?: number
  /** When the buyer got the coins back. */
  returnedAt?: number
  /** The buyer cancelled although a gamer was ready. */
  isLateCancel?: boolean
  comment?: StandardReview
  /** Oldest first. */
  refunds: Refund[]
  /** The staff's last proposal of a refund. It gets a record and an id only if the buyer agrees. */
  proposal?: { remark: string; createdAt: number }
  /** When the gamer last reported the buyer as unresponsive, and how often the buyer let the time run out. */
  reportedAt?: number
  timeouts: number
}

/** A service group. It begins as a consultation or with its order, and never has a second order. */
export interface Group extends Stateful {
  imGroupId: string
  consultingId: string
  state: State
  /** Rises with every change, so that the apps know when to read again. */
  mark: number
  product: Product
  order?: Order

  buyerId: string
  lastHeartbeatAt?: number
  hasBuyerWritten: boolean

  /** The one gamer who is in the group now. */
  gamer?: { gamerId: string; since: number }
  /** The gamer of the order that was bought again. */
  preferredGamerId?: string
  removedGamerIds: string[]
  /** When the buyer had a gamer replaced. */
  replacedAt: number[]

  agentCalledAt?: number
  agentId?: string

  /** The game role that each member has sent, by gamer id. */
  roles: Record<string, Pick<GameAccount, 'characterName' | 'serverName'>>
  /** What the buyer said when replacing, reporting or cancelling; kept for staff. */
  notes: string[]
}

export type OrderGroup = Group & { order: Order }

export const hasOrder = (group: Group): group is OrderGroup => !!group.order

/** The acceptance of the gamer who is in the group now. */
export const acceptanceOf = ({ order }: Group) => order?.acceptances.find(({ removedAt }) => removedAt === undefined)

export function sideOf(group: Group, gamerId: string): Side | undefined {
  if (group.state === 'gone') return undefined
  if (gamerId === group.buyerId) return 'buyer'
  if (gamerId === group.gamer?.gamerId) return 'gamer'
  return gamerId === group.agentId ? 'staff' : undefined
}
