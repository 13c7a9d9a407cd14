import Big from 'big.js'
import { Refusal } from '../reply'

/** An amount in whole hundredths of a coin. Models count in these; only requests and responses carry coins. */
export type Cents = number

/** Cuts off what is smaller than a hundredth. */
export const toCents = (coins: number): Cents => Big(coins).times(100).round(0, Big.roundDown).toNumber()

export const toCoins = (cents: Cents): number => cents / 100

/** "12.5", as prices of services are written. */
export const formatCoins = (cents: Cents): string => String(toCoins(cents))

/** "12.50", as in the wallet. */
export const formatCents = (cents: Cents): string => toCoins(cents).toFixed(2)

/** Cut down to whole hundredths. */
export const percentOf = (cents: Cents, percent: number): Cents =>
  Big(cents).times(percent).div(100).round(0, Big.roundDown).toNumber()

/** The platform's share of what a buyer pays; the seller earns the rest. */
export const serviceFeeOf = (paid: Cents): Cents => percentOf(paid, 10)

export const cheapest = <Offer extends { price: Cents }>(offers: Offer[]): Offer | undefined =>
  offers.toSorted((a, b) => a.price - b.price)[0]

const MAX_COINS = 100_000_000

/** An amount of coins that a caller sent: above 0, with at most two decimals. */
export function mustBeAmount(coins: number | undefined, message = '请输入正确的金额'): Cents {
  if (!coins || coins < 0 || coins > MAX_COINS || toCoins(toCents(coins)) !== coins)
    throw new Refusal('param.error', message)
  return toCents(coins)
}
