import type { Cents } from '../money'

export interface Zone {
  zoneId: string
  zoneName: string
  gameId: string
  logoImg: string
}

/** P2P is served by any free seller, P2PS by its one seller; KF starts with a talk to staff. */
export type BizType = 'P2P' | 'P2PS' | 'KF'

export interface ProductSku {
  skuId: string
  productId: string
  /** The unit that is bought: "局", "小时". */
  name: string
  price: Cents
  /** Only shown; `price` is charged. */
  memberPrice?: Cents
  remark?: string
}

/** A standard service: the platform sets its prices and finds the seller. */
export interface Product {
  productId: string
  zoneId: string
  gameId: string
  bizType: BizType
  /** The one seller of a P2PS product. */
  sellerId?: string
  name: string
  summary: string
  intro: string
  tags: string[]
  faceImg: string
  carouselImgs: string[]
  srvImgs: string[]
  skus: ProductSku[]
  isTakenDown: boolean
}

/** Percent of the base price, both ends included. */
export type RateRange = [min: number, max: number]

/** The platform's frame for a C2C service, within which each seller sets a price. */
export interface Template {
  skuTemplateId: string
  gameId: string
  productName: string
  name: string
  /** The unit that is bought. */
  skuName: string
  productIntro: string
  faceImg: string
  srvImg: string
  priceBase: Cents
  priceLevel: number
  customRates: RateRange
  firstOrderRates: RateRange
}

/** What staff changed in a template since the seller last saved the SKU. */
export interface TemplateChanges {
  priceIsUpdate?: boolean
  customDiscountRateIsUpdate?: boolean
  firstOrderDiscountRateIsUpdate?: boolean
}

/** A seller's offer of one template. Its prices follow from the rates: see `skus.ts`. */
export interface SellerSku {
  skuId: string
  /** Rises whenever a buyer would see other terms. */
  skuVersion: number
  sellerId: string
  template: Template
  isEnable: boolean
  customDiscountRate: number
  isUseFirstOrderDiscount: boolean
  firstOrderDiscountRate?: number
  /** The slot among the game's recommended SKUs, 1 to 4. */
  sort?: number
  changes: TemplateChanges
}

/** A gamer with a contract. The profile (voice, pictures, signature) is on the `Gamer`. */
export interface Seller {
  gamerId: string
  contract: 'SIGNED' | 'NEED_RESIGN'
  signTitle: string
  isNewcomer: boolean
  /** The switch for C2C orders. */
  isC2cOpen: boolean
  isJoinedDiscountActivity: boolean
  skus: SellerSku[]
  /** Unread notes about changed templates. */
  tips: { gameId: string; text: string }[]
  /** The switch for standard orders. */
  isDispatchOpen: boolean
  /** The products that the platform has opened to this seller. */
  scopeProductIds: string[]
  /** Those of them that the seller has chosen. */
  productIds: string[]
  hasReadIntro: boolean
}

export type SellerStatus = 'ONLINE' | 'INSERVICE' | 'EXCLUSIVE' | 'OFFLINE'

export interface SkillSpec {
  id: string
  fieldName: string
  price: Cents
  /** Only shown; `price` is charged. */
  memberPrice?: Cents
}

/** A service that one gamer describes and prices alone. */
export interface SkillService {
  skillsrvId: string
  sellerId: string
  zoneId: string
  gameId: string
  srvTypeId: string
  name: string
  /** Shown in place of the seller's avatar. */
  cover?: string
  /** The seller's message to whoever orders. */
  autoReply: string
  subtitle: string
  description: string
  tags: string[]
  detailImg: string
  properties: [label: string, value: string][]
  specs: SkillSpec[]
  /** 1 is Monday. */
  weekdays: number[]
  hours: string
  /** Takes orders now. */
  isOrder: boolean
  orderNum: number
  isTakenDown: boolean
}

interface ReviewBase {
  /** Seeded reviews have no order. */
  orderId?: string
  buyerId: string
  sellerId: string
  content: string
  /** Milliseconds. */
  createdAt: number
}

export interface C2cReview extends ReviewBase {
  star: number
  tags: string[]
}

export interface StandardReview extends ReviewBase {
  star: number
  imgs: string[]
}

export interface SkillReview extends ReviewBase {
  skillsrvId: string
  serviceExperience: number
  undertakingSpeed: number
  personnelAttitude: number
  imgs: string[]
}
