/*
 * Tests how a seller configures SKUs and switches, driving the sandbox through its routes as the
 * app would. Each test opens a fresh sandbox, so changes don't carry over. Results are checked
 * from several sides: the seller's own settings, what a buyer sees on sale, and the stored seller
 * object. Staff actions stand in for catalogue changes that sellers have to react to.
 */
import { describe, expect, it, vi } from 'vitest'
import { cast } from '../../market/catalogue/seeds/cast'
import { openSandbox } from '../../openSandbox'

/**
 * Opens a sandbox with the given gamer signed in as the player. The helpers are fixed to one game,
 * while stored is the live seller object, so later changes show up in it without a new lookup.
 */
function openDesk(gamerId: string = cast.seller) {
  const sandbox = openSandbox()
  const seller = sandbox.player(sandbox.world.accounts.get(gamerId)!.tel)
  const gameId = '1001'
  return {
    ...sandbox,
    seller,
    stored: sandbox.world.catalogue.sellers.get(gamerId)!,
    // Takes unknown, so that malformed lists can be sent as well.
    save: (skuList: unknown) => seller.send('POST /c2c/srvconf/saveSkus', { gameId, skuList }),
    templates: async () => (await seller.get('/c2c/srvconf/skuListOfGame/:gameId', { gameId })).data!.skuTemplateList,
    overview: async () => (await seller.get('/c2c/srvconf/gamerSkus')).data!,
    // Asks through a separate caller without an account, which gives the public view with no
    // buyer's discounts tied to an id.
    async onSale() {
      const { data } = await sandbox.caller().get('/c2c/sku/gamerSkuList/:gamerId', { gamerId })
      return data!.skus.filter(sku => sku.gameId === gameId)
    },
  }
}

/**
 * A valid setting by default; a test overrides only the field that it is about.
 */
const setting = (fields: object = {}) => ({ skuTemplateId: '5102', customDiscountRate: 85, ...fields })

describe('saving SKUs', () => {
  it("replaces one game's set and computes the prices itself", async () => {
    const { save, templates, onSale, overview } = openDesk()
    // The price of 0.01 is a decoy: the assertions below show that it has no effect.
    await save([setting({ price: 0.01, isRecommend: true, sort: 4 })])

    // Templates come in catalogue order, so the first is the one missing from the list and the
    // second is 5102.
    const [leftOut, saved] = await templates()
    // The base is 12.5 coins, and 85 percent of it is 10.625. No first-order rate was sent, so
    // that price stays at the full 12.5.
    expect(saved!.srvC2cSku).toMatchObject({
      price: 10.625,
      firstOrderPrice: 12.5,
      firstOrderDiscountRate: '',
      sort: 4,
    })
    // A SKU that is left out is switched off but keeps its first-order rate, ready for when it is
    // enabled again; only its slot is cleared.
    expect(leftOut).toMatchObject({ isEnable: false, srvC2cSku: { firstOrderDiscountRate: 85, sort: '' } })
    // The buyer's price drops the third decimal, 10.625 to 10.62, where the seller sees it whole.
    expect(await onSale()).toMatchObject([{ price: 10.62 }])
    // The saved game is down to one SKU, and the 6 of the other game show that it was left alone.
    expect((await overview()).confSkuList.map(({ confSkuNum }) => confSkuNum)).toEqual([1, 6])
  })

  it('raises the version only of SKUs whose terms change', async () => {
    const { save, templates, stored } = openDesk()
    // The settings are sent back just as they were read, which also proves that the app can return
    // a whole config unchanged.
    const [first, ...others] = (await templates()).map(({ srvC2cSku }) => srvC2cSku)
    await save([{ ...first, firstOrderDiscountRate: 80 }, ...others])
    // Only the first SKU had its rate changed, so it alone moves to 2; saving the same terms again
    // keeps a version at 1.
    expect(stored.skus.slice(0, 3).map(({ skuVersion }) => skuVersion)).toEqual([2, 1, 1])
  })

  it.each<[string, unknown]>([
    ['a rate below the range', [setting({ customDiscountRate: 59 })]],
    ['a fractional rate', [setting({ customDiscountRate: 85.5 })]],
    ['a first order without its rate', [setting({ isUseFirstOrderDiscount: true, firstOrderDiscountRate: '' })]],
    ["another game's template", [setting(), setting({ skuTemplateId: '5201' })]],
    ['a template twice', [setting(), setting()]],
    ['a fifth slot', [setting({ isRecommend: true, sort: 5 })]],
    ['a slot twice', ['5101', '5102'].map(skuTemplateId => setting({ skuTemplateId, isRecommend: true, sort: 1 }))],
    ['no list', undefined],
    ['a list of texts', ['5102']],
  ])('refuses %s and changes nothing', async (_, skuList) => {
    const { save, stored } = openDesk()
    // A deep copy is needed because stored is the live object: without it, the comparison below
    // would set the object against itself and always pass.
    const before = structuredClone(stored)
    expect((await save(skuList)).code).toBe('param.error')
    expect(stored).toEqual(before)
  })
})

it('takes a SKU off sale when staff move the range past its rate, until it is saved again', async () => {
  const { world, seller, save, templates, overview, onSale, stored } = openDesk()
  // The seller's rate is 100, so a base of 20 also gives a price of 20. The change marks the SKU
  // and raises its version, yet brings no tip, since the rate is still in range.
  world.staff.act('template', '5102', 'change', { priceBase: 20 })
  expect((await templates())[1]!.srvC2cSku).toMatchObject({ priceIsUpdate: true, price: 20 })
  expect(stored.skus[1]!.skuVersion).toBe(2)
  expect((await overview()).tipsList).toEqual([])

  // A maximum that makes no valid range is refused with a message about the range.
  expect(() => world.staff.act('template', '5102', 'change', { customDiscountRateMax: 10 })).toThrow('折扣范围')
  // The seller's rate of 100 now exceeds the maximum of 90, so this one SKU leaves the sale and
  // the other five stay.
  world.staff.act('template', '5102', 'change', { customDiscountRateMax: 90 })
  expect(await onSale()).toHaveLength(5)
  expect(await overview()).toMatchObject({ confSkuList: [{ isConfOut: true }, {}], tipsList: [expect.any(String)] })
  // Closing the tips only clears the messages: isConfOut remains, because the rate is still out of
  // range.
  await seller.post('/c2c/srvconf/closeUpdateTips')
  expect(await overview()).toMatchObject({ confSkuList: [{ isConfOut: true }, {}], tipsList: [] })

  // A rate of 85 fits the new range and clears the mark: 85 percent of 20 is 17. It is the sole
  // SKU on sale, as the list replaces the whole set.
  await save([setting()])
  expect((await templates())[1]!.srvC2cSku).not.toHaveProperty('priceIsUpdate')
  expect(await onSale()).toMatchObject([{ price: 17 }])
})

describe('the switches', () => {
  it('work apart from each other', async () => {
    const { seller, world, stored } = openDesk(cast.offline)
    // Connected before any switch is touched, so that the count at the end covers the whole test.
    const onDispatchOpened = vi.fn()
    world.catalogue.connect({ onDispatchOpened })
    // Reads both switches at once: the C2C status first, then whether dispatched orders are
    // accepted.
    const seen = async () => [
      (await seller.get('/stzAvuze/:gamerId/info', { gamerId: cast.offline })).data!.status,
      (await seller.post('/stdsrv/acceptOrder/:gamerId/acceptOrderStatus', { gamerId: cast.offline })).data,
    ]
    expect(await seen()).toEqual(['OFFLINE', false])
    await seller.post('/stdsrv/acceptOrder/openC2c')
    expect(await seen()).toEqual(['ONLINE', false])

    const choose = (acceptProducts: string[]) =>
      seller.post('/stdsrv/acceptOrder/configureAcceptingOrders', { acceptGames: [], acceptProducts })
    // An empty choice and a product that this seller can't take are both refused, and neither may
    // open dispatch.
    expect([(await choose([])).code, (await choose(['4102'])).code]).toEqual(['param.error', 'param.error'])
    // A valid choice opens dispatch by itself: no separate start is sent, yet the next reading
    // gives true even after C2C is closed.
    await choose(['4125'])
    await seller.post('/stdsrv/acceptOrder/closeC2c')
    expect(await seen()).toEqual(['OFFLINE', true])
    expect(stored.productIds).toEqual(['4125'])
    // Three choices were sent, but just the accepted one may fire the event.
    expect(onDispatchOpened).toHaveBeenCalledOnce()
  })

  it.each([
    [cast.beginner, 'stdsrv.start_accepting_order.profile_is_missing'],
    [cast.needsResign, 'esign.need_resign'],
    ['20001', 'gamer.not_signed'],
  ])('stay off for %s: %s', async (gamerId, code) => {
    const { seller } = openDesk(gamerId)
    // Closed first, so that a gamer who starts out open can't affect the final check.
    await seller.post('/stdsrv/acceptOrder/closeC2c')
    expect((await seller.post('/stdsrv/acceptOrder/openC2c')).code).toBe(code)
    // Both switches have to refuse with the same code, and the reading after it shows that neither
    // was left on.
    expect((await seller.post('/stdsrv/acceptOrder/startAcceptingOrders')).code).toBe(code)
    expect((await seller.get('/stzAvuze/srvconf/acceptInfo')).data).toEqual({ b2cIsAccept: false, c2cIsAccept: false })
  })
})
