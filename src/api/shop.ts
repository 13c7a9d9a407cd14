import type { GameInfo } from './game'

export interface ShopBanner {
  id: string
  path: string
  linkUrl?: string
}

/** The head of a game's shop. */
export interface ShopInfo {
  banners?: ShopBanner[]
  game: Pick<GameInfo, 'gameId' | 'name' | 'logo'>
  productCategories?: { categoryId: string; name: string }[]
  /** Who gets the goods in the game, once chosen. */
  role?: { roleId: string; serverName: string; roleName: string } | null
}

/** A benefit card in the shop's list. */
export interface ShopBenefitCard {
  cardId: string
  cardImg: string
  /** Of the price on the card. */
  themeColor: string
  /** Of the cheapest tier, in yuan. */
  minPrice: number | string
  /** "M": there are dearer tiers. */
  tierType?: string
}

export interface ShopApi {
  'GET /shop/getInfo/:gameId': { reply: ShopInfo }
  'GET /morvane/shop/getBenefitCardsByGame/:gameId': { reply: ShopBenefitCard[] }
}

declare module './contract' {
  interface Endpoints extends ShopApi {}
}
