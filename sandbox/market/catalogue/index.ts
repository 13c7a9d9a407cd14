import { notFound, Refusal } from '../../reply'
import type { World } from '../../world'
import type { Seller, SellerSku, SellerStatus } from './records'
import { createReviews } from './reviews'
import { seedProducts, skillZones, zones } from './seeds/products'
import { seedReviews } from './seeds/reviews'
import { seedSellers } from './seeds/sellers'
import { seedSkillServices } from './seeds/skills'
import { seedTemplates } from './seeds/templates'

export type * from './records'

/** What only the order life cycles know. Each of them fills in its share with `catalogue.connect`. */
interface OrderHooks {
  /** The seller is serving a standard order. */
  isExclusive(sellerId: string): boolean
  /** The seller has a C2C order in SERVICE. */
  isInService(sellerId: string): boolean
  /** The buyer has a C2C order with the seller that was neither cancelled nor refunded. */
  hasOrdered(buyerId: string, sellerId: string): boolean
  /** A seller has switched standard orders on: somebody who waits may be matched now. */
  onDispatchOpened(): void
}

const byId = <Row>(rows: Row[], id: (row: Row) => string) => new Map(rows.map(row => [id(row), row]))

/** What is for sale, who sells it and what buyers said. Every gamer with an `identity` is a seller. */
export function createCatalogue({ gamers, clock }: Pick<World, 'gamers' | 'clock'>) {
  const products = byId(seedProducts(), ({ productId }) => productId)
  const templates = byId(seedTemplates(), ({ skuTemplateId }) => skuTemplateId)
  const sellers = byId(
    seedSellers([...gamers.values()], [...templates.values()], [...products.values()]),
    s => s.gamerId,
  )
  const skillServices = byId(seedSkillServices([...sellers.values()]), ({ skillsrvId }) => skillsrvId)
  const reviews = createReviews()
  seedReviews(reviews, [...sellers.values()], [...skillServices.values()], clock.now())

  const hooks: OrderHooks = {
    isExclusive: () => false,
    isInService: () => false,
    hasOrdered: () => false,
    onDispatchOpened() {},
  }

  return {
    zones,
    skillZones,
    products,
    templates,
    sellers,
    skillServices,
    reviews,
    hooks: hooks as Readonly<OrderHooks>,
    connect: (share: Partial<OrderHooks>) => void Object.assign(hooks, share),

    /** A product that can be bought, or a refusal. */
    mustProduct(productId: string) {
      const product = products.get(productId)
      if (!product || product.isTakenDown) throw notFound('该服务已下架')
      return product
    },
    /** A skill service that is listed, or a refusal. */
    mustSkillService(skillsrvId: string) {
      const service = skillServices.get(skillsrvId)
      if (!service || service.isTakenDown) throw new Refusal('SKILLSRV_NOT_FOUND', '该服务已下架')
      return service
    },
    /** For what only sellers may do. */
    mustSeller(gamerId: string) {
      const seller = sellers.get(gamerId)
      if (!seller) throw new Refusal('gamer.not_signed', '签约成为vazUZE后才能接单')
      return seller
    },
    /** A standard SKU, also of a product that was taken down. */
    productSku: (skuId: string) => [...products.values()].flatMap(({ skus }) => skus).find(sku => sku.skuId === skuId),
    /** A C2C SKU, on sale or not. */
    sellerSku(skuId: string): SellerSku | undefined {
      for (const { skus } of sellers.values()) for (const sku of skus) if (sku.skuId === skuId) return sku
      return undefined
    },
    /** The sellers who have standard orders switched on and this product chosen, busy or not. */
    sellersOfProduct: (productId: string) =>
      [...sellers.values()].filter(seller => seller.isDispatchOpen && seller.productIds.includes(productId)),
    statusOf({ gamerId, isC2cOpen }: Seller): SellerStatus {
      if (!isC2cOpen) return 'OFFLINE'
      if (hooks.isExclusive(gamerId)) return 'EXCLUSIVE'
      return hooks.isInService(gamerId) ? 'INSERVICE' : 'ONLINE'
    },
  }
}
export type Catalogue = ReturnType<typeof createCatalogue>
