/*
 * Builds the shop of a sandbox world by spreading one list of goods over the games. Names come
 * from world.games, so the games must exist first. The seeded orders come last because they need
 * both the products and the order store.
 */
import type { ChannelOrders } from '../../market/channelOrders'
import { defineArea } from '../../world/area'
import { goods, type Goods } from './goods'
import { createShopOrders, type OrderedGoods } from './orders'
import { seedOrders } from './orderSeeds'

export interface Product extends Goods {
  productId: string
  gameId: string
  /** The number of its picture. */
  face: number
  /** Shown on the game's home. */
  isRecommended: boolean
  soldNum: number
}

declare module '../../world/area' {
  interface Areas {
    shop: { products: Product[]; orders: ChannelOrders<OrderedGoods> }
  }
}

/**
 * One suffix for each pass through the goods, so no game may stock more than three times their
 * number.
 */
const editions = ['', '·星夜款', '·晨光款']

/** How many products a game sells. The others have an empty shop. */
const stock = { 1001: 26, 1002: 12, 1003: 5, 1004: 2, 1005: 3, 1006: 27 }

export default defineArea('shop', world => {
  const { games } = world
  const products = Object.entries(stock).flatMap(([gameId, count], shelf) =>
    Array.from({ length: count }, (_, i): Product => {
      // Each game starts one good further along, so the shops open differently.
      const kind = (i + shelf) % goods.length
      const edition = Math.floor(i / goods.length)
      // Product 3 of game 1001 gets id 1001 * 100 + 3 = 100103. A hundred products in one game
      // would run into the ids of the next.
      return {
        ...goods[kind]!,
        productId: String(Number(gameId) * 100 + i),
        gameId,
        name: `${games.get(gameId)!.name} ${goods[kind]!.name}${editions[edition]}`,
        face: kind + goods.length * (shelf + edition),
        isRecommended: i < 6,
        soldNum: (kind * 37 + edition * 11) % 400,
      }
    }),
  )
  const orders = createShopOrders(world)
  seedOrders(world.clock, orders, products)
  return { products, orders }
})
