import type { Id } from '../../../src/api/common'
import type { Input } from '../../input'
import { limitedImages, limitedText } from '../../limits'
import type { Orders, PlainAction } from '../../market/c2c/orders'
import { Refusal } from '../../reply'
import type { Call } from '../../routes'

export type OrderCall = Call<{ orderId: Id }>

/** The order that a call names, and the caller's side in it. */
export const orderIn = (orders: Orders, { me, input }: OrderCall) => orders.mustFind(input.must('orderId'), me.gamerId)

/** The route of a call that brings nothing but the order's id. */
export const plainMove = (orders: Orders, action: PlainAction) => (call: OrderCall) =>
  orders.move(...orderIn(orders, call), action)

/** A form's text as it was typed: blanks count as filled. With `ifMissing` it is required. */
export function formText<Fields>(input: Input<Fields>, name: keyof Fields, ifMissing?: string): string {
  const value = input.all[name]
  const text = typeof value === 'string' ? value : ''
  if (!text && ifMissing) throw new Refusal('param.error', ifMissing)
  return limitedText(text)
}

/** A form's object keys joined by ",". With `ifMissing` at least one is required. */
export function formImages<Fields>(input: Input<Fields>, name: keyof Fields & string, ifMissing?: string): string {
  const keys = limitedImages(input.list(name))
  if (!keys.length && ifMissing) throw new Refusal('param.error', ifMissing)
  return keys.join(',')
}
