/*
 * Serves the front of a game's shop and the benefit cards sold there. Both routes are public and
 * resolve the game through mustGame before they read anything else. The answers are computed from
 * the world on each call, except for the banners, which are fixed here.
 */
import type { ShopApi, ShopBanner, ShopBenefitCard } from '../../../src/api/shop'
import { toCoins } from '../../market/money'
import { serve } from '../../routes'
import type { World } from '../../world'
import { mustGame } from '../../world/games'
import { picture } from '../../world/random'
import type { BenefitCard } from '../benefitCard/cards'
import { toCard } from '../benefitCard/rows'
import { defaultRoleOf } from '../members/roles'
import { categories } from './goods'

const banner = (id: string, picturesWords: number, linkUrl = ''): ShopBanner => ({
  id,
  path: picture('banner', picturesWords, 1100, 376),
  linkUrl,
})
/**
 * Keyed by game id; a game without an entry gets an empty list.
 */
const banners: Record<string, ShopBanner[]> = {
  1001: [
    banner('s1', 7, '/pagesShop/detail?productId=100102'),
    banner('s2', 2, '/pagesShop/benefitCard?gameId=1001&cardId=6001'),
    banner('s3', 9),
  ],
  1006: [banner('s4', 20, '/pagesShop/detail?productId=100602')],
}

function toShopCard(world: World, card: BenefitCard): ShopBenefitCard {
  const { cardId, cardImg = '', themeColor = '' } = toCard(world, card)
  // A card needs at least one tier, since Math.min of nothing is Infinity. Tiers of 3000 and 8000
  // cents give the price of 3000 and type M; a single tier gives S.
  const prices = card.tiers.map(({ price }) => price)
  return {
    cardId,
    cardImg,
    themeColor,
    minPrice: toCoins(Math.min(...prices)),
    tierType: prices.length > 1 ? 'M' : 'S',
  }
}

export default serve<ShopApi>(({ world }) => ({
  'GET /shop/getInfo/:gameId': {
    // A visitor has no me, so the answer then carries no role.
    public({ input, me }) {
      const { gameId, name, logo } = mustGame(world, input.must('gameId'))
      // Only categories with a product in this game are shown, in the order of the shared
      // categories list.
      const sold = new Set(world.shop.products.flatMap(one => (one.gameId === gameId ? one.category : [])))
      return {
        game: { gameId, name, logo },
        banners: banners[gameId] ?? [],
        productCategories: categories.filter(category => sold.has(category.name)),
        role: me && defaultRoleOf(world, me, gameId),
      }
    },
  },
  'GET /morvane/shop/getBenefitCardsByGame/:gameId': {
    public({ input }) {
      const { gameId } = mustGame(world, input.must('gameId'))
      return world.benefitCards.cards.filter(card => card.gameId === gameId).map(card => toShopCard(world, card))
    },
  },
}))
