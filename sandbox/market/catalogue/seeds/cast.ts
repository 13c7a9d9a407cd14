/** Sellers with a part to play, by gamer id. The phone of 200NN is 138000000NN. */
export const cast = {
  /** Has everything switched on, sells every template of the first game at its base price, and has the most reviews. */
  seller: '20002',
  /** Busy with a standard order. Chooses every product, so any can be used for that. */
  exclusive: '20006',
  needsResign: '20010',
  /** Both switches off. */
  offline: '20014',
  /** Signed a moment ago: no profile, no SKUs, no reviews. */
  beginner: '20018',
  /** Takes no coupons. */
  withoutCoupons: '20022',
  /** Has a SKU whose rate has left its template's range. */
  outdated: '20026',
  /** The seller of the P2PS products 4102 and 4119. */
  signature: '20003',
} as const

export const TAKEN_DOWN_PRODUCT = '4124'
