import type { C2cOrder } from '@/api/c2cOrder'

export type Prices = Pick<
  C2cOrder,
  'totalPrice' | 'payAmount' | 'serviceFee' | 'couponId' | 'couponAmount' | 'firstOrderDiscountAmount'
>

interface PriceRow {
  title: string
  value: string
  discount?: 'coupon' | 'first_order'
}

/** "0.00" counts as absent. */
export const isSet = (value: string | undefined) => !!value && Number(value) !== 0

/** The rows above the total of `SrvCard`. */
export function priceRows(order: Prices, isQvp: boolean): PriceRow[] {
  const total = { title: '服务总价', value: order.totalPrice }
  const coupon: PriceRow[] = isSet(order.couponId)
    ? [{ title: '优惠券', value: `-${order.couponAmount ?? '0.00'}`, discount: 'coupon' }]
    : []
  const firstOrder: PriceRow[] = isSet(order.firstOrderDiscountAmount)
    ? [{ title: '首单折扣', value: `-${order.firstOrderDiscountAmount}`, discount: 'first_order' }]
    : []
  if (!isQvp) return [total, ...coupon, ...firstOrder]
  const paid = { title: '客户实付款', value: order.payAmount }
  const fee = { title: '平台手续费', value: isSet(order.serviceFee) ? `-${order.serviceFee}` : order.serviceFee }
  return [total, paid, ...firstOrder, ...coupon, fee]
}
