import { randomUUID } from 'node:crypto'
import type { MvGameRole } from '../../../src/api/member'
import type { ShopOrder, ShopOrderStatus } from '../../../src/api/shopOrder'
import { DAY, SECOND } from '../../clock'
import { formatDateTime } from '../../dates'
import { createChannelOrders, type ChannelOrder, type ChannelOrders } from '../../market/channelOrders'
import { toCoins, type Cents } from '../../market/money'
import type { World } from '../../world'
import { faceOf } from './goods'
import type { Product } from './shop.area'

export interface OrderLine {
  product: Product
  skuId: string
  spec: string
  unitPrice: Cents
  quantity: number
  /** Who gets it in the game. */
  role?: MvGameRole
}

export interface OrderedGoods {
  lines: OrderLine[]
  /** Of goods that are sent by post, which only the website sells. */
  address?: ShopOrder['receiptAddressInfo']
}
export type ShopOrderRecord = ChannelOrder & OrderedGoods

const PAY_WITHIN = DAY
const ISSUING = 5 * SECOND

/** Until when after its payment an order has which status. It is finished later. */
const byPost = [
  [2 * DAY, 'WAIT_SHIP'],
  [9 * DAY, 'WAIT_RECEIPT'],
  [24 * DAY, 'NONE_COMMENT'],
] as const
const online = [
  [ISSUING, 'WAIT_SHIP'],
  [2 * ISSUING, 'WAIT_RECEIPT'],
] as const

export function statusOf({ state, paidAt, address }: ShopOrderRecord, now: number): ShopOrderStatus {
  if (state === 'CLOSED') return 'CANCEL'
  if (state !== 'PAID') return state
  return (address ? byPost : online).find(([until]) => now < paidAt! + until)?.[1] ?? 'FINISH'
}

/** Issues the goods of an order that was paid. */
function issue({ notifications }: World, { gamerId, orderId, lines }: ShopOrderRecord) {
  for (const { product, quantity, role } of lines) {
    const receipt = role
      ? `已发放到${role.serverName}—${role.roleName}，请在游戏内邮箱查收`
      : `兑换码：${randomUUID().slice(0, 13).toUpperCase()}`
    notifications.send(gamerId, {
      notifyType: 'wallet',
      title: '商城订单',
      content: `「${product.name}」×${quantity} ${receipt}`,
      url: `/pagesOrder/shopOrderDetail?orderId=${orderId}`,
    })
  }
}

export const createShopOrders = (world: World): ChannelOrders<OrderedGoods> =>
  createChannelOrders(world.clock, {
    payWithin: PAY_WITHIN,
    paid: order => world.clock.after(ISSUING, () => issue(world, order)),
  })

const statusTexts: Record<ShopOrderStatus, string> = {
  WAIT_PAY: '待付款',
  PAYING: '支付中',
  WAIT_SHIP: '待发货',
  WAIT_RECEIPT: '待收货',
  NONE_COMMENT: '待评价',
  FINISH: '已完成',
  CANCEL: '已取消',
}
export const statuses = Object.keys(statusTexts) as ShopOrderStatus[]

export function toOrder({ clock }: World, order: ShopOrderRecord): ShopOrder {
  const status = statusOf(order, clock.now())
  return {
    orderId: order.orderId,
    status,
    originStatusDes: statusTexts[status],
    payCutoffDt: status === 'WAIT_PAY' ? clock.secondsUntil(order.payBy) : 0,
    payAmount: toCoins(order.amount),
    createDt: formatDateTime(order.createdAt),
    receiptAddressInfo: order.address,
    orderItems: order.lines.map(({ product, spec, unitPrice, quantity }) => ({
      productId: product.productId,
      productName: product.name,
      productFaceImg: faceOf(product),
      unitPrice: toCoins(unitPrice),
      skuSpec: spec.replaceAll(';', '；'),
      quantity,
      productType: order.address ? 'SW' : 'XN',
    })),
    totalQuantity: order.lines.reduce((sum, { quantity }) => sum + quantity, 0),
  }
}
