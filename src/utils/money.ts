import Big from 'big.js'

export type Amount = Big | number | string

/** An amount for exact arithmetic: `money(price).times(count).lte(balance)`. Drops the noise of a computed float. */
export const money = (amount: Amount) => new Big(amount).round(8)

export const sumMoney = (amounts: Amount[]) => amounts.reduce<Big>((sum, amount) => sum.plus(money(amount)), money(0))

/** With two decimals: "12.50". An unknown amount is "--", not 0. */
export const formatMoney = (amount: Amount | null | undefined) =>
  amount === null || amount === undefined || amount === '' ? '--' : money(amount).toFixed(2)

/** A typed amount, or undefined unless it is a plain number above 0 with at most `decimals` decimals. */
export function parseAmount(text: string, decimals = 2): Big | undefined {
  const match = /^\d+(?:\.(\d+))?$/.exec(text.trim())
  if (!match || (match[1]?.length ?? 0) > decimals) return undefined
  const amount = new Big(match[0])
  return amount.gt(0) ? amount : undefined
}

/** The whole part of a price, or with `part` its fraction (".50"). */
export function splitPrice(price: Amount | null | undefined, part: 0 | 1 | boolean = 0): string {
  const text = typeof price === 'string' ? price || '0' : money(price || 0).toFixed()
  const [whole = '', fraction = '00'] = text.split('.')
  return part ? `.${fraction.padEnd(2, '0')}` : whole
}
