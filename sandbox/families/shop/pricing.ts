import type { ShopOrderPriceCalc, ShopOrderPriceItem, ShopOrderProduct } from '../../../src/api/shopOrder'
import type { Input } from '../../input'
import { formatCents, percentOf, toCents } from '../../market/money'
import { mustExist, Refusal } from '../../reply'
import type { Gamer, World } from '../../world'
import { validHolding } from '../benefitCard/holdings'
import { faceOf } from './goods'
import { availableBuyNum, isReplaced } from './limits'
import type { OrderLine } from './orders'
import { stockedSkus } from './rows'

/** What a caller wants to buy. */
export function mustOrderLines(world: World, me: Gamer, inputs: Input<ShopOrderProduct>[]): OrderLine[] {
  if (!inputs.length) throw new Refusal('param.error', '请选择商品')
  if (new Set(inputs.map(input => input.text('skuId'))).size < inputs.length)
    throw new Refusal('param.error', '商品重复，请修改购买数量')
  return inputs.map(input => {
    const skuId = input.must('skuId', '请选择商品')
    const found = world.shop.products.flatMap(product =>
      skuId.startsWith(product.productId)
        ? stockedSkus(world, product, me.gamerId).flatMap(sku => (sku.skuId === skuId ? { product, sku } : []))
        : [],
    )
    const { product, sku } = mustExist(found[0], '商品不存在或已下架')
    const quantity = input.number('quantity') ?? 0
    if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('param.error', '购买数量不正确')
    if (quantity > sku.stocks) throw new Refusal('shop.outOfStock', `库存不足，仅剩${sku.stocks}件`)
    return { product, skuId, spec: sku.spec ?? '', unitPrice: toCents(Number(sku.price)), quantity }
  })
}

const sumOf = (lines: OrderLine[]) => lines.reduce((sum, { unitPrice, quantity }) => sum + unitPrice * quantity, 0)

/** Holders of the game's benefit card get 5% off, orders from 100 yuan 10 yuan, and a first order 1 yuan. */
export function priceOf(world: World, { gamerId }: Gamer, lines: OrderLine[]) {
  const hasCard = ({ product }: OrderLine) =>
    world.benefitCards.cards.some(
      ({ cardId, gameId }) => gameId === product.gameId && validHolding(world, gamerId, cardId),
    )
  const total = sumOf(lines)
  const memberCard = percentOf(sumOf(lines.filter(hasCard)), 5)
  const campaign = total >= 10_000 ? 1000 : 0
  const isFirst = world.shop.orders
    .of(gamerId)
    .every(order => order.state === 'CANCEL' || order.state === 'CLOSED' || isReplaced(order, lines))
  const coupon = isFirst && total > 200 ? 100 : 0
  return { memberCard, campaign, coupon, pay: total - memberCard - campaign - coupon }
}

const toItem = (
  world: World,
  me: Gamer,
  { product, skuId, spec, unitPrice, quantity }: OrderLine,
): ShopOrderPriceItem => ({
  skuId,
  quantity,
  productId: product.productId,
  productName: product.name,
  productFaceImg: faceOf(product),
  skuSpec: spec.replaceAll(';', '；'),
  summary: product.summary,
  unitPrice: formatCents(unitPrice),
  minBuyQuantity: product.minBuyQuantity ?? 1,
  buyLimitStrategy: product.limit?.strategy ?? 'NONE',
  buyLimitNum: product.limit?.num ?? 0,
  availableBuyNum: availableBuyNum(world, product, me.gamerId),
  inputType: product.isGift ? 'mv_server_role' : '',
  gameId: product.gameId,
  gameName: world.games.get(product.gameId)!.name,
})

export function toPriceCalc(world: World, me: Gamer, lines: OrderLine[]): ShopOrderPriceCalc {
  const { pay, memberCard, campaign, coupon } = priceOf(world, me, lines)
  return {
    payAmount: formatCents(pay),
    totalMemberCardDiscountAmount: formatCents(memberCard),
    totalCampaignDiscountAmount: formatCents(campaign),
    totalCouponDiscountAmount: formatCents(coupon),
    orderPriceItems: lines.map(line => toItem(world, me, line)),
    productProps: lines.flatMap(({ product }) => product.props ?? []),
  }
}
