import { formatDate, formatMonth } from '../../dates'
import { DAY } from '../../clock'
import type { World } from '../../world'
import type { OrderLine, ShopOrderRecord } from './orders'
import type { Product } from './shop.area'

/** The Monday of its week. */
const weekOf = (time: number) => formatDate(time - ((new Date(time).getDay() + 6) % 7) * DAY)

/** What counts against a limit: everything bought in the same period. */
const periodOf = { ONCE: undefined, ACCOUNT: () => '', MONTH: formatMonth, WEEK: weekOf }

/** An unpaid order gives way to its buyer's next one of the same product. */
export const isReplaced = ({ state, lines }: ShopOrderRecord, next: OrderLine[]) =>
  state === 'WAIT_PAY' && lines.some(({ product }) => next.some(line => line.product === product))

/**
 * What has been bought, is being paid, or is kept for somebody else who has yet to pay. Without the buyer's own unpaid
 * orders, because the next order replaces them.
 */
export const takenLines = ({ shop }: World, buyerId?: string) =>
  shop.orders.all
    .filter(
      ({ state, gamerId }) => state === 'PAID' || state === 'PAYING' || (state === 'WAIT_PAY' && gamerId !== buyerId),
    )
    .flatMap(({ gamerId, createdAt, lines }) => lines.map(line => ({ ...line, gamerId, createdAt })))

/** How many more of a product this account may buy. */
export function availableBuyNum(world: World, { productId, limit }: Product, gamerId?: string): number {
  if (!limit) return 0
  const period = periodOf[limit.strategy]
  if (!period) return limit.num
  const now = period(world.clock.now())
  const counted = takenLines(world, gamerId).filter(
    line => line.gamerId === gamerId && line.product.productId === productId && period(line.createdAt) === now,
  )
  return Math.max(
    0,
    counted.reduce((left, { quantity }) => left - quantity, limit.num),
  )
}
