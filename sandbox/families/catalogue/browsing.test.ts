/*
 * Exercises the browsing side of the market through its endpoints: lists of sellers, products and
 * skill services, prices after discounts, reviews, pictures and refusals. Tests that need a market
 * of their own call openMarket, which builds a fresh sandbox, registers one buyer and returns
 * helpers for giving coupons and querying sellers. State is changed directly on world, and the
 * effect is then read back through the API as that buyer or as a guest. Expected prices are in
 * coins, while coupon terms are in cents, so 10_00 stands for 10 coins.
 */
import { describe, expect, it } from 'vitest'
import type { GamerProQuery } from '../../../src/api/gamerPro'
import { cast, TAKEN_DOWN_PRODUCT } from '../../market/catalogue/seeds/cast'
import type { CouponOffer } from '../../market/coupons'
import { openSandbox } from '../../openSandbox'

/**
 * Large enough to get the default market in one page, so tests can compare whole lists.
 */
const ALL = { pageNum: 1, pageSize: 500 }
/** The seller's first SKU: 50 coins, 42.5 for a first order. */
const SKU = `5101${cast.seller}`

/** The market with a new buyer, who has no orders and only the coupons that a test gives. */
function openMarket(sellers?: number) {
  // Without a number of sellers, the sandbox falls back on its own default.
  const sandbox = openSandbox({ sellers })
  const { world } = sandbox
  const { gamerId } = world.register('13911112222')
  // Gives the buyer a C2C reduction coupon unless terms say otherwise. The id is numbered by the
  // coupons already owned (offer0, offer1), so several can be given in one test, and it is
  // returned for use as couponId.
  function give(terms: Partial<CouponOffer>) {
    return world.coupons.receive(gamerId, {
      id: `offer${world.coupons.ownedBy(gamerId).length}`,
      name: '券',
      useType: 'C2CSRV',
      couponType: 'REDUCE',
      lifetime: 60_000,
      ...terms,
    }).id
  }
  // Signs in with the number registered above, so coupons from give belong to this player.
  const buyer = sandbox.player('13911112222')
  // The non-null assertion on data means that a refused query surfaces as an error in the test
  // that made it.
  const sellersFor = async (query: Partial<GamerProQuery>) =>
    (await buyer.post('/stzAvuze/list', { ...ALL, ...query })).data!
  return { ...sandbox, buyer, guest: sandbox.caller(), give, sellersFor }
}

/**
 * True for equal neighbours and for an empty list, so a test must make sure elsewhere that there
 * are rows. For a descending order, callers negate the values.
 */
const isSorted = (values: number[]) => values.every((value, i) => !i || values[i - 1]! <= value)

describe('the list of sellers', () => {
  it('filters, and puts those offline last in every order', async () => {
    const { sellersFor, world } = openMarket()
    // The unfiltered list is the yardstick: the cases below filter it by hand and compare.
    const all = await sellersFor({})
    expect(all.map(({ gamerId }) => gamerId)).not.toContain(cast.beginner)

    const sells = (gamerId: string, gameId: string) =>
      world.catalogue.sellers.get(gamerId)!.skus.some(({ template }) => template.gameId === gameId)
    // Pairs a query with a predicate that tells, from a row or from the world, whether a seller
    // belongs in the answer. The city is taken from the first row, so it is sure to match someone.
    const cases: [Partial<GamerProQuery>, (row: (typeof all)[number]) => boolean][] = [
      [{ sex: 'F' }, row => row.sex === 'F'],
      [{ city: all[0]!.city }, row => row.city === all[0]!.city],
      [{ keyword: '航船' }, row => row.gamerId === cast.seller],
      [{ keyword: cast.offline }, row => row.gamerId === cast.offline],
      [{ gameId: '1003' }, row => sells(row.gamerId, '1003')],
      [{ isRecommend: true }, row => world.catalogue.sellers.get(row.gamerId)!.isNewcomer],
    ]
    for (const [query, fits] of cases) {
      const found = (await sellersFor(query)).map(({ gamerId }) => gamerId)
      // Guards against a case that passes because both sides are empty; the query is the message,
      // to show which case failed.
      expect(found.length, JSON.stringify(query)).toBeGreaterThan(0)
      // Compares order as well as members, so a filter must also keep the default order.
      expect(found).toEqual(all.filter(fits).map(({ gamerId }) => gamerId))
    }

    for (const [sort, direction] of [
      ['DJPX', 1],
      ['GJPX', -1],
    ] as const) {
      const rows = await sellersFor({ sort })
      // Cuts off everything from the first offline row to the end. An online seller behind it
      // would land in last and fail the next check.
      const last = rows.splice(rows.findIndex(({ status }) => status === 'OFFLINE'))
      expect(last.map(({ status }) => status)).toEqual(['OFFLINE', 'OFFLINE'])
      // Covers just the online rows left by splice. With direction -1 the prices are negated, so
      // falling prices such as 168, 30 become -168, -30 and count as sorted.
      expect(isSorted(rows.map(({ price }) => direction * price))).toBe(true)
    }
  })

  it('shows the cheapest price within the band, after the discount', async () => {
    const { sellersFor, give } = openMarket()
    // The keyword narrows the list to one seller; the result is undefined if the band excludes
    // that seller.
    const priceIn = async (price: GamerProQuery['price']) =>
      (await sellersFor({ keyword: cast.seller, price }))[0]?.price
    // One seller, three prices: each band picks the cheapest SKU that falls inside it, not the
    // cheapest overall.
    expect([await priceIn('BXZ'), await priceIn('21-50'), await priceIn('100-S')]).toEqual([12.5, 30, 168])
    // 9.5 coins off lowers 12.5 to 3 and 30 to 20.5. The latter lies between the labels 20 and 21,
    // and must still be found in "21-50".
    give({ reduceAmount: 9_50 })
    expect([await priceIn('0-20'), await priceIn('21-50')]).toEqual([3, 20.5])
  })

  it('lists for a coupon only those who take it', async () => {
    const { buyer, sellersFor, give } = openMarket()
    // The threshold of 60 rules out the SKU at 50 coins, so the seller is advertised with one at
    // 68: 68 - 10 = 58.
    const couponId = give({ reduceAmount: 10_00, minAmount: 60_00 })
    const { data, couponDesc } = await buyer.post('/stzAvuze/list', { ...ALL, couponId })
    expect(couponDesc).toBe('券:满60币减10币')
    expect(data!.map(({ gamerId }) => gamerId)).not.toContain(cast.withoutCoupons)
    expect(data!.find(({ gamerId }) => gamerId === cast.seller)).toMatchObject({ price: 58, discountType: 'coupon' })

    // A coupon limited to one seller reduces the list to that seller.
    const forOne = give({ reduceAmount: 1_00, scope: { type: 'C2C_GAMER', names: { [cast.seller]: '' } } })
    expect(await sellersFor({ couponId: forOne })).toMatchObject([{ gamerId: cast.seller }])
  })

  it('pages through a thousand sellers once each while one goes offline', async () => {
    const { guest, world } = openMarket(1000)
    expect(world.catalogue.sellers.size).toBe(1000)
    // Page one holds 500 rows. requestTicks from this answer goes back with the second request,
    // tying both pages to the same listing.
    const { data: first, requestTicks, total } = await guest.post('/stzAvuze/list', ALL)
    // Takes the very first seller offline between the pages. If page two were cut from a freshly
    // sorted list, rows would shift and one could be skipped or repeated.
    world.catalogue.sellers.get(first![0]!.gamerId)!.isC2cOpen = false
    const { data: second } = await guest.post('/stzAvuze/list', { ...ALL, pageNum: 2, requestTicks })
    // The Set removes repeats, so its size equals total just when no seller is missing and none
    // came twice.
    expect(new Set([...first!, ...second!].map(({ gamerId }) => gamerId)).size).toBe(total)
  })
})

// Each row names a situation and the discount expected for the SKU at 50 coins. A first order
// costs 42.5. A coupon of 10 gives 40 and wins; one of 7.5 also gives 42.5, and the tie goes to
// the first-order discount. Without a discount the price is null, not 50.
it.each<[string, Partial<CouponOffer> | undefined, { hasOrdered?: boolean; hasLeft?: boolean }, string, number | null]>(
  [
    ['a first order', undefined, {}, 'first_order', 42.5],
    ['a second order', undefined, { hasOrdered: true }, 'none', null],
    ['a larger coupon', { reduceAmount: 10_00 }, {}, 'coupon', 40],
    ['an equal coupon', { reduceAmount: 7_50 }, {}, 'first_order', 42.5],
    ['a free coupon', { couponType: 'FREE' }, {}, 'coupon', 0],
    ['a coupon for standard services', { useType: 'STDSRV', reduceAmount: 10_00 }, {}, 'first_order', 42.5],
    ['a seller outside the activity', { reduceAmount: 10_00 }, { hasLeft: true, hasOrdered: true }, 'none', null],
  ],
)('prices a C2C SKU with %s', async (_, coupon, { hasOrdered, hasLeft }, discountType, afterCouponPrice) => {
  const { buyer, give, world } = openMarket()
  if (coupon) give(coupon)
  // Makes the market believe that each buyer has ordered before, without having to place an order.
  if (hasOrdered) world.catalogue.connect({ hasOrdered: () => true })
  // An undefined hasLeft leaves the seller in the activity. The row that sets it also sets
  // hasOrdered, so the coupon is the one discount still to be ruled out.
  world.catalogue.sellers.get(cast.seller)!.isJoinedDiscountActivity = !hasLeft
  const { data } = await buyer.get('/c2c/sku/gamerSkuList/:gamerId', { gamerId: cast.seller })
  expect(data!.skus.find(({ skuId }) => skuId === SKU)).toMatchObject({ price: 50, discountType, afterCouponPrice })
})

describe('standard products', () => {
  it('are filtered and sorted by the price that is shown', async () => {
    const { buyer, give } = openMarket()
    // Lowers product 4104 from 28 to 18 coins. At 28 it would fall outside the band 0-20 and be
    // missing below, so the filter must work on the reduced price.
    give({ useType: 'STDSRV', reduceAmount: 10_00, scope: { type: 'STD_PROD', names: { 4104: '' } } })
    // Reduces a product to its id and the price a client shows: afterCouponPrice is null when no
    // coupon helps, and minPrice stands in.
    const list = async (query: object) =>
      (await buyer.post('/stdsrv/product/pagedQuerySrvProduct', { ...ALL, ...query })).data!.map(
        ({ productId, afterCouponPrice, minPrice }) => [productId, afterCouponPrice ?? minPrice],
      )
    expect(await list({ zoneId: '401', price: '0-20', orderBy: 'price', orderType: 'DESC' })).toEqual([
      ['4104', 18],
      ['4101', 15],
      ['4105', 9.9],
    ])
    expect(await list({ searchKey: '深空遗迹' })).toEqual([['4107', 9.9]])
  })

  it('are listed for a coupon at the cheapest SKU that reaches its threshold', async () => {
    const { buyer, give } = openMarket()
    // 85 means paying 85 percent. The threshold is checked against the price before the discount:
    // 238 reaches 200 and becomes 202.3, and 388 becomes 329.8.
    const couponId = give({ useType: 'STDSRV', couponType: 'DISCOUNT', discount: 85, minAmount: 200_00 })
    const { data } = await buyer.post('/stdsrv/product/pagedQuerySrvProductByCouponId', {
      ...ALL,
      couponId,
      zoneId: '401',
    })
    // minPrice is that of the SKU which reaches the threshold, not of the product's cheapest one.
    // No order was asked for, so the products stay in catalogue order.
    expect(data).toMatchObject([
      { productId: '4103', minPrice: 388, minPriceSkuName: '半天', afterCouponPrice: 329.8 },
      { productId: '4104', minPrice: 238, minPriceSkuName: '10局', afterCouponPrice: 202.3 },
    ])
  })

  it('vanish everywhere when staff take them down', async () => {
    const { guest, world } = openMarket()
    // Looks for product 4101 in the list, among a seller's SKUs and on its own page. Once it is
    // taken down the page has no data, hence the empty object: JSON.stringify(undefined) gives no
    // string to search.
    const places = async () =>
      [
        (await guest.post('/stdsrv/product/pagedQuerySrvProduct', ALL)).data,
        (await guest.get('/stzAvuze/:gamerId/info', { gamerId: cast.seller })).data!.skus,
        (await guest.get('/stdsrv/product/getSrvProductInfo/:productId', { productId: '4101' })).data ?? {},
      ].filter(data => JSON.stringify(data).includes('"productId":"4101"'))
    // Proves that the product shows in three places beforehand; otherwise the later 0 would mean
    // little.
    expect(await places()).toHaveLength(3)
    world.staff.act('product', '4101', 'takeDown')
    expect(await places()).toHaveLength(0)
  })
})

it('filters and sorts skill services', async () => {
  const { guest, world } = openMarket()
  const list = async (query: object) =>
    (await guest.post('/skillsrv/pageSkillsrvForAppHome', { ...ALL, ...query })).data!
  // Reads the first price rule of each service. The band runs from above 6 up to 15, and the seeds
  // have services from 7 to 14 in it.
  const prices = (await list({ priceStr: '7-15', orderBy: 'price', orderType: 'asc', searchKey: 'ALL' })).map(
    service => service.propJsonDataDTO.priceRuleInfo[0]!.value,
  )
  expect([prices[0], prices.at(-1), isSorted(prices)]).toEqual([7, 14, true])
  const women = await list({ zoneId: '451', sex: 'F', priceStr: '不限', orderBy: 'soldNum', orderType: 'desc' })
  // The row does not carry the sex, so it is looked up in the world. Comparing with a set of one
  // also fails when the list is empty.
  expect(new Set(women.map(({ gamerId }) => world.gamers.get(gamerId)!.sex))).toEqual(new Set(['F']))
  // Negated because orderNum must fall.
  expect(isSorted(women.map(({ orderNum }) => -orderNum))).toBe(true)
})

it('derives scores, counts and tags from the reviews', async () => {
  const { guest, world } = openMarket()
  const { c2c, standard } = world.catalogue.reviews
  const gamerId = cast.beginner
  // The beginner starts without reviews that would blur the figures. Buyer 20001 writes two of the
  // three reviews, one C2C and one standard; 20004 writes the other.
  const base = { sellerId: gamerId, buyerId: '20001', content: '' }
  c2c.add({ ...base, createdAt: 2, star: 5, tags: ['很有耐心', '声音好听'] })
  c2c.add({ ...base, createdAt: 1, star: 4, tags: ['声音好听'], buyerId: '20004' })
  standard.add({ ...base, createdAt: 3, star: 2, imgs: [] })

  const info = await guest.get('/stzAvuze/:gamerId/info', { gamerId })
  // The score spans both kinds of review: (5 + 4 + 2) / 3 = 3.67, shown as 3.7.
  expect(info.data).toMatchObject({ score: 3.7, qvpCommentCount: 2, repeatCustomerCount: 1 })
  expect((await guest.get('/c2c/gamer/:gamerId/lastComment', { gamerId })).data).toMatchObject([
    { star: 5 },
    { star: 4 },
  ])
  // One tag is used in both C2C reviews and the other in one, so the counts are 2 and 1.
  expect((await guest.get('/c2c/comment/tag/top3Tags/:gamerId', { gamerId })).data).toEqual([
    { tagName: '声音好听', count: 2 },
    { tagName: '很有耐心', count: 1 },
  ])
  const query = { ...ALL, qvpGamerId: gamerId }
  expect((await guest.post('/c2c/gamer/comments', { ...query, tagName: '很有耐心' })).total).toBe(1)
  // Star statistics count standard reviews alone. The single one has 2 stars, so it falls under
  // cp, and the HP query below finds nothing.
  expect((await guest.get('/stzAvuze/statisticsCommentStar/:gamerId', { gamerId })).data).toEqual({
    hp: 0,
    zp: 0,
    cp: 1,
  })
  expect((await guest.post('/stzAvuze/getSrvOrderComments', { ...query, commentType: 'HP' })).total).toBe(0)
})

it('serves each kind of picture and voice that the market names', async () => {
  const { app, world } = openMarket()
  const { products, templates, skillServices, zones } = world.catalogue
  // Turning the rows into JSON finds picture keys at any depth, without listing the fields that
  // may hold one.
  const named = JSON.stringify(
    [products, templates, skillServices, zones, world.gamers].map(rows => [...rows.values()]),
  )
  // Keyed by the second part of the path, so the Map keeps the last key of each kind and one
  // request per kind suffices.
  const byKind = new Map(named.match(/gen\/[^"]+/g)!.map(key => [key.split('/')[1], key]))
  expect([...byKind.keys()]).toEqual(expect.arrayContaining(['service', 'cover', 'poster', 'voice']))
  for (const key of byKind.values()) expect((await app.request(`/res/${key}`)).status, key).toBe(200)
})

it('reminds an offline seller once, however often the buyer asks', async () => {
  const { buyer, world } = openMarket()
  const { chat } = world
  // Counted beforehand, since the seeded market may already hold messages.
  const before = chat.messages.size
  for (const _ of [1, 2])
    expect((await buyer.post('/stzAvuze/invite/:gamerId', { gamerId: cast.offline })).code).toBe('succ')
  // Both invitations succeed, but the second must not add another message.
  expect(chat.messages.size).toBe(before + 1)
})

// Each row is an endpoint, its input and the code of the refusal. "constructor" is a name that
// plain objects inherit, so it checks that a price band is not looked up through the prototype.
// The last row fails because the caller is not signed in.
it.each([
  ['GET /stdsrv/product/getSrvProductInfo/:productId', { productId: TAKEN_DOWN_PRODUCT }, 'data_not_found'],
  ['GET /skillsrv/getSkillsrvDetailForSkillsrvList/:skillsrvId', { skillsrvId: '6140' }, 'SKILLSRV_NOT_FOUND'],
  ['GET /stzAvuze/:gamerId/info', { gamerId: '20001' }, 'data_not_found'],
  ['GET /c2c/sku/:skuId/preview', { skuId: '1' }, 'data_not_found'],
  ['POST /stzAvuze/list', { couponId: '1' }, 'data_not_found'],
  ['POST /stzAvuze/list', { price: 'constructor' }, 'param.error'],
  ['POST /stzAvuze/list', { sort: 'x' }, 'param.error'],
  ['POST /stdsrv/product/pagedQuerySrvProductByCouponId', {}, 'param.error'],
  ['POST /stzAvuze/invite/:gamerId', { gamerId: cast.offline }, 'invalidticket'],
] as const)('refuses %s with %j', async (endpoint, input, code) => {
  expect((await openSandbox().caller().send(endpoint, input)).code).toBe(code)
})
