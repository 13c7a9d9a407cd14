import type { World } from '../../world'
import type { Seller } from '../catalogue'

const newSeller = (gamerId: string): Seller => ({
  gamerId,
  contract: 'SIGNED',
  signTitle: '签约陪练',
  isNewcomer: true,
  isC2cOpen: false,
  isJoinedDiscountActivity: true,
  skus: [],
  tips: [],
  isDispatchOpen: false,
  scopeProductIds: [],
  productIds: [],
  hasReadIntro: false,
})

/**
 * What a signature brings: the gamer is a seller with a current contract, and may take the standard orders of the game
 * signed for, or of every game if the contract names none. A seller who signs again keeps all settings.
 */
export function enrol({ catalogue: { sellers, products }, gamers }: World, gamerId: string, gameId?: string) {
  const seller = sellers.get(gamerId) ?? newSeller(gamerId)
  const opened = [...products.values()]
    .filter(product => !product.sellerId && (!gameId || product.gameId === gameId))
    .map(({ productId }) => productId)
  seller.contract = 'SIGNED'
  seller.scopeProductIds = [...new Set([...seller.scopeProductIds, ...opened])]
  sellers.set(gamerId, seller)
  gamers.get(gamerId)!.identity ??= 'SIGN'
}
