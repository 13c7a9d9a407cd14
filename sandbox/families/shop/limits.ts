import { formatDate, formatMonth } from '../../dates'
import { DAY } from '../../clock'
import type { World } from '../../world'
import type { Product } from './shop.area'

/** The Monday of its week. */
const weekOf = (time: number) => formatDate(time - ((new Date(time).getDay() + 6) % 7) * DAY)

/** What counts against a limit: everything bought in the same period. */
const periodOf = { ONCE: undefined, ACCOUNT: () => '', MONTH: formatMonth, WEEK: weekOf }

/** How many more of a product this account may buy. */
export function availableBuyNum({ shop, clock }: World, { productId, limit }: Product, gamerId?: string): number {
  if (!limit) return 0
  const period = periodOf[limit.strategy]
  if (!period) return limit.num
  const now = period(clock.now())
  const counted = shop.purchases.filter(
    one => one.gamerId === gamerId && one.productId === productId && period(one.at) === now,
  )
  return Math.max(
    0,
    counted.reduce((left, { quantity }) => left - quantity, limit.num),
  )
}
