import type { Cents } from '../../market/money'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'

export interface Product {
  productId: string
  gameId: string
  name: string
  faceImg: string
  price: Cents
  /** Shown on the game's home. */
  isRecommended: boolean
}

declare module '../../world/area' {
  interface Areas {
    shop: { products: Product[] }
  }
}

/** In the order of their pictures in `pictures/shop.ts`. */
const goods: [name: string, price: Cents][] = [
  ['新手成长礼包', 600],
  ['金币补给袋', 1250],
  ['周年庆典藏礼盒（含限定头像框、专属称号与纪念徽章）', 32800],
  ['招募券十连', 6800],
  ['主题T恤', 9990],
  ['马克杯', 3990],
  ['联名无线手柄', 129900],
  ['双肩包', 15900],
  ['头戴式耳机', 26900],
  ['美术设定集', 12800],
  ['体力药水', 99],
  ['限定徽章', 1800],
]
const editions = ['', '·星夜款', '·晨光款']

/** How many products a game sells. The others have an empty shop. */
const stock = { 1001: 26, 1002: 12, 1003: 5, 1004: 2, 1005: 3, 1006: 27 }

export default defineArea('shop', ({ games }) => ({
  products: Object.entries(stock).flatMap(([gameId, count], shelf) =>
    Array.from({ length: count }, (_, i): Product => {
      const kind = (i + shelf) % goods.length
      const edition = Math.floor(i / goods.length)
      const [name, price] = goods[kind]!
      return {
        productId: String(Number(gameId) * 100 + i),
        gameId,
        name: `${games.get(gameId)!.name} ${name}${editions[edition]}`,
        faceImg: picture('goods', kind + goods.length * (shelf + edition), 600, 600),
        price,
        isRecommended: i < 6,
      }
    }),
  ),
}))
