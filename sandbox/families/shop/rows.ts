/*
 * Turns stored products into the list rows, SKUs and detail pages that the API returns, and sorts
 * product lists. Prices are kept in cents and converted on the way out. skusOf works from the
 * product alone; stockedSkus then subtracts what orders have taken, and toDetail adds the limit
 * left for the caller.
 */
import type { OrderBy, ShopProduct, ShopProductDetail, ShopSku } from '../../../src/api/product'
import { formatCents, toCoins } from '../../market/money'
import type { Gamer, World } from '../../world'
import { faceOf } from './goods'
import { availableBuyNum, takenLines } from './limits'
import type { Product } from './shop.area'

const STOCK = 500

export const toRow = (product: Product): ShopProduct => ({
  productId: product.productId,
  name: product.name,
  summary: product.summary,
  faceImg: faceOf(product),
  price: formatCents(product.price),
})

/** Every way to choose one value of each: [['颜色:黑', '尺码:S'], …]. */
const combinationsOf = (spec: Record<string, string[]>) =>
  Object.entries(spec).reduce<string[][]>(
    (done, [name, values]) => done.flatMap(before => values.map(value => [...before, `${name}:${value}`])),
    [[]],
  )

/**
 * The id of a SKU ends in the index of its combination, so reordering the names or values of a
 * spec gives existing ids another meaning.
 */
export function skusOf(product: Product): ShopSku[] {
  const { productId, price, oriPrice, spec = {}, step = 0, stocks = [STOCK], isSkuless } = product
  if (isSkuless) return []
  // A product without a spec still yields one empty combination, hence one SKU.
  const combinations = combinationsOf(spec)
  // Counts the combinations that share a value of the first spec. Two colours and three sizes give
  // 6 / 2 = 3, so SKUs 0 to 2 cost the base price and 3 to 5 one step more.
  const perStep = combinations.length / (Object.values(spec)[0]?.length ?? 1)
  const skus = combinations.flatMap((pairs, i): ShopSku[] => {
    // The last stock repeats for the remaining combinations: [5, 0] over four gives 5, 0, 0, 0.
    const left = i < stocks.length ? stocks[i]! : stocks.at(-1)!
    const extra = step * Math.floor(i / perStep)
    const sku = {
      skuId: `${productId}${String(i).padStart(2, '0')}`,
      spec: pairs.join(';'),
      skuImg: faceOf(product, Math.floor(i / perStep)),
      price: toCoins(price + extra),
      oriPrice: oriPrice && formatCents(oriPrice + extra),
    }
    // Null means the combination is not sold, while 0 keeps it listed as sold out. Ids were
    // numbered before this, so dropping index 1 leaves 00 and 02.
    return left === null ? [] : [{ ...sku, stocks: left }]
  })
  // Marked after the drop, so the default is a SKU that exists.
  return skus.map((sku, i) => ({ ...sku, isDefault: i === 0 }))
}

/** The SKUs with what is left of each. */
export function stockedSkus(world: World, product: Product, buyerId?: string): ShopSku[] {
  const taken = takenLines(world, buyerId)
  return skusOf(product).map(sku => ({
    ...sku,
    stocks: taken.reduce((left, line) => (line.skuId === sku.skuId ? left - line.quantity : left), sku.stocks),
  }))
}

const ensureList = [
  { name: '正品保障', description: '商品由游戏官方或其授权方提供，假一赔十。' },
  { name: '即时发货', description: '付款后虚拟商品自动发放到所选的游戏角色，兑换码通过系统通知发送。' },
  { name: '售后无忧', description: '未到账可随时联系客服，核实后全额退款。' },
]

const contentOf = (product: Product) =>
  `<p><strong>${product.name}</strong></p><p>${product.summary ?? '数量有限，售完即止。'}</p>` +
  `<p><img src="/res/${faceOf(product, 3)}" width="600" height="600"></p>` +
  `<ul><li>${product.isGift ? '付款后发放到所选的游戏角色，请在游戏内邮箱查收。' : '付款后通过系统通知发送兑换码。'}</li>` +
  '<li>商品图片仅供参考，请以实际商品为准。</li></ul>'

export function toDetail(world: World, product: Product, me?: Gamer): ShopProductDetail {
  const { oriPrice, isGift, spec, limit, minBuyQuantity, props } = product
  return {
    ...toRow(product),
    oriPrice: oriPrice && formatCents(oriPrice),
    channel: isGift ? 'MV' : 'APP',
    sliderImgList: [0, 1, 2].map(view => faceOf(product, view)),
    ensureList,
    specJson: spec && JSON.stringify(Object.entries(spec).map(([name, value]) => ({ name, value }))),
    skuList: stockedSkus(world, product, me?.gamerId),
    productProps: props ?? [],
    content: contentOf(product),
    buyLimitStrategy: limit?.strategy ?? 'NONE',
    buyLimitNum: limit?.num ?? 0,
    availableBuyNum: availableBuyNum(world, product, me?.gamerId),
    minBuyQuantity: minBuyQuantity ?? 1,
  }
}

const comparisons: Record<OrderBy, (a: Product, b: Product) => number> = {
  // toSorted is stable, so equal results keep the products in their given order.
  recommend: () => 0,
  new: (a, b) => Number(b.productId) - Number(a.productId),
  soldNum: (a, b) => b.soldNum - a.soldNum,
  priceDesc: (a, b) => b.price - a.price,
  priceAsc: (a, b) => a.price - b.price,
}
export const orders = Object.keys(comparisons) as OrderBy[]
/**
 * Sorts a copy; the world's product array keeps its own order.
 */
export const sorted = (products: Product[], orderBy: OrderBy) => products.toSorted(comparisons[orderBy])
