/*
 * Mounts the purchase sheets in an opened page and drives them by the text of their buttons, from
 * the opening to the order request. GET and POST calls end in one fake that records the name and
 * input and looks the reply up in `replies`, so a test steers the server by replacing an entry
 * before the call is made. The checks then read the recorded requests, the visible popups and the
 * emitted events. Replies and records are rebuilt before each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { loading } from '@shell/dialogs'
import { storage } from '@shell/storage'
import type { C2cOrderPrepare } from '@/api/c2cOrder'
import { imUtil } from '@/utils/chat/imUtil'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { openPage } from '../../../tests/inPage'
import { coupon } from '../../../tests/orders/coupon'
import BuyC2cSrv from './BuyC2cSrv.vue'
import BuyStdsrv from './buyStdsrv.vue'
import OneMoreOrder from './OneMoreOrder.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/mixins/basics', async original => ({
  ...(await original<object>()),
  isLogin: { value: true },
  // Openings are guarded by this call, so without a true result no sheet would be built.
  isLoginGo: () => true,
}))

type Input = Record<string, unknown>
let place: Awaited<ReturnType<typeof openPage>>
/** By the last fixed word of the path. */
let replies: Record<string, (input: Input) => unknown>
let requests: { name: string; input: Input }[]

/**
 * The inputs of all requests of one name, oldest first; an empty list means that none was sent.
 */
const sent = (name: string) => requests.filter(request => request.name === name).map(({ input }) => input)
/**
 * Builds a reply, not a rejection: the promise is made when the request comes, so no rejection
 * lies unhandled before that.
 */
const refusal = (code: string) => () => Promise.reject(Object.assign(new Error(`refused: ${code}`), { code }))
/**
 * Keeps a request pending for good, which holds a sheet in its loading state.
 */
const never = () => new Promise(() => {})
/**
 * A server price of 50.00 without coupons; a test overrides just the fields it is about.
 */
const quote = (fields: Partial<C2cOrderPrepare> = {}): C2cOrderPrepare => ({
  skuInfo: {
    productImg: '',
    productName: '星穹旅团',
    name: '陪玩',
    skuName: '小时',
    qvpNickName: '夜航船',
    skuVersion: 3,
  },
  originPrice: '50.00',
  payAmount: '50.00',
  couponList: [],
  isUseFirstOrderDiscount: false,
  isSelectMaxDiscount: false,
  ...fields,
})

beforeEach(async () => {
  localStorage.clear()
  place = await openPage()
  requests = []
  replies = {
    // Equal to the price of the first SKU and 0.01 short of the second, so the default purchase
    // sits right on the limit.
    getMyVcoinBalance: () => 50,
    getSrvProductInfo: ({ productId }) => ({
      faceImg: '',
      name: `服务${String(productId)}`,
      skuList: [
        { skuId: 's1', name: '局', price: 50 },
        { skuId: 's2', name: '天', price: 50.01 },
      ],
    }),
    getKsyCouponForStdSrvOrder: () => [],
    createOrderV3: () => ({ imGroupId: 'g1' }),
    prepare: () => quote(),
    create: () => ({ gamerImAccount: 'seller' }),
  }
  async function answer(path: string, input: Input) {
    // Drops the path parameters and keeps the last segment before them: "/a/prepare/:id" gives
    // "prepare".
    const name = path.split('/:')[0]!.split('/').at(-1)!
    // Recorded before the reply is awaited, so requests that are refused or never answered count
    // too.
    requests.push({ name, input })
    // A reply may be a plain value or a promise. A name without an entry throws here, which
    // reaches the caller as a rejected request.
    return { data: await replies[name]!(input) }
  }
  for (const method of ['get', 'post'] as const) vi.spyOn(http, method).mockImplementation(answer as never)
  // `setTimeout` stays real, so code that waits on it goes on by itself, while the date and the
  // intervals move only when a test advances them.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
})
afterEach(() => vi.useRealTimers())

/**
 * A popup that is inert, or lies within something inert, counts as not shown, even though it is
 * still in the DOM.
 */
const popups = () => [...place.frame.querySelectorAll('.popup:not([inert], [inert] *)')]
const shown = () =>
  popups()
    .map(popup => popup.textContent)
    .join()
/**
 * Matches part of the text and takes the last hit, so with several popups up the button of the
 * later one wins.
 */
const find = (text: string) =>
  popups()
    .flatMap(popup => [...popup.querySelectorAll('button')])
    .findLast(button => button.textContent.includes(text))
/**
 * Taps the buttons in turn, waiting for each to appear, since one tap may bring up the popup that
 * holds the next.
 */
async function tap(...texts: string[]) {
  for (const text of texts) {
    await vi.waitUntil(() => find(text))
    find(text)!.click()
    await flushPromises()
  }
}
async function confirmPay(times = 1) {
  await vi.waitUntil(() => shown().includes('确认支付'))
  // Looked up once, before the taps, so that a second tap still hits this button after the first
  // has closed the dialog.
  const button = place.frame.querySelector<HTMLElement>('.popup:not([inert]) .confirm-yes')!
  // The clicks follow each other without a pause, so whatever stops a second order has to work at
  // once and not after a render.
  for (let tapped = 0; tapped < times; tapped++) button.click()
  await flushPromises()
}
/**
 * Moves the date and runs the intervals that fall due, then lets their promises settle.
 */
async function wait(ms: number) {
  vi.advanceTimersByTime(ms)
  await flushPromises()
}

async function openStdsrv(options = {}) {
  const wrapper = mount(BuyStdsrv, { global: place.global })
  // Later fields win, and an explicit undefined also replaces an earlier value. Calling it again
  // reuses the mounted component, as a second opening on the same page would.
  const open = (more = {}) => (wrapper.vm.showBuy({ productId: 'p1', ...options, ...more }), flushPromises())
  await open()
  return { open, paid: () => wrapper.emitted('paySucc') }
}
async function openC2c() {
  const wrapper = mount(BuyC2cSrv, { global: place.global })
  const open = (skuId = 's1') => (wrapper.vm.showBuy(skuId), flushPromises())
  await open()
  return { open, paid: () => wrapper.emitted('paySucc') }
}

// Both sheets pay through the same steps, so they share these cases. `result` is what `paySucc`
// must carry: the group id for one, the seller's chat account for the other.
describe.each([
  { create: 'createOrderV3', openSheet: openStdsrv, submit: '确认下单', result: 'g1' },
  { create: 'create', openSheet: openC2c, submit: '立即支付', result: 'seller' },
])('paying by $create', ({ create, openSheet, submit, result }) => {
  const pay = (times = 1) => tap(submit).then(() => confirmPay(times))

  // One request and one event prove that the second tap did nothing, and the empty text that the
  // sheet and the dialog are gone.
  it('creates one order for a double tap, with a balance that just covers it', async () => {
    const { paid } = await openSheet()
    await pay(2)
    expect(sent(create)).toHaveLength(1)
    expect(paid()).toEqual([[result]])
    expect([shown(), loading.show]).toEqual(['', false])
  })

  // After a network or HTTP failure the order may exist, so the retry must carry the same id, even
  // from a reopened sheet. A plain refusal is an answer, so the next try is a new order.
  it.each([
    ['device_no_network', false, true],
    ['http_status_not_ok', false, true],
    ['device_no_network', true, true],
    ['refused', false, false],
  ])('after %s, reopened: %s, the same request id is %s', async (code, isReopened, isSame) => {
    const { open, paid } = await openSheet()
    replies[create] = refusal(code)
    await pay()
    // Lets the clock move on between the attempts, so that an id taken anew from the time could
    // not match by chance.
    await wait(1000)
    if (isReopened) await open()
    await pay()
    const [first, second] = sent(create).map(({ requestId }) => requestId)
    // The type check keeps two missing ids from passing as the same one.
    expect([typeof second, second === first, paid()]).toEqual(['number', isSame, undefined])
  })

  // 49.99 is short of 50 and asks for a recharge. With an unknown balance neither the recharge nor
  // the confirmation may appear.
  it.each([
    [() => 49.99, true],
    [refusal('device_no_network'), false],
  ])('asks for a recharge only when the balance is known to be short (%#)', async (balance, isShort) => {
    replies.getMyVcoinBalance = balance
    await openSheet()
    await tap(submit)
    if (isShort) await vi.waitUntil(() => find('去充值'))
    expect([shown().includes('余额不足'), shown().includes('确认支付')]).toEqual([isShort, false])
  })

  // The first two codes are recognised by one part, wherever it stands, and the last as a whole.
  // It comes although the loaded balance of 50 covers the price, so the server has the last word.
  it.each([
    ['order.gamerIsNotRealNameAuthed', '去实名'],
    ['gamerCash.barred', '您已被限制交易'],
    ['vcoin.notEnough', '余额不足'],
  ])('explains %s and stays open', async (code, text) => {
    replies[create] = refusal(code)
    await openSheet()
    await pay()
    await vi.waitFor(() => expect(shown()).toContain(text))
    expect(find(submit)).toBeDefined()
  })
})

describe('the standard sheet', () => {
  // The first opening has a coupon, a remark and a consultation, each of which could leak into the
  // order for p2.
  it('shows and sends nothing of the previous product', async () => {
    replies.getKsyCouponForStdSrvOrder = () => [coupon()]
    const { open } = await openStdsrv({ consultingId: '7' })
    const remark = place.frame.querySelector('textarea')!
    remark.value = '晚上打'
    remark.dispatchEvent(new Event('input'))

    const { getSrvProductInfo } = replies
    // While p2 is still loading, neither the name of p1 nor a button to order may be there.
    replies.getSrvProductInfo = never
    await open({ productId: 'p2' })
    expect(shown()).not.toMatch(/服务p1|确认下单/)

    Object.assign(replies, { getSrvProductInfo, getKsyCouponForStdSrvOrder: () => [] })
    await open({ productId: 'p2', consultingId: undefined })
    await tap('确认下单')
    await confirmPay()
    expect(sent('createOrderV3')).toMatchObject([{ productId: 'p2', couponId: null, remark: '', consultingId: '' }])
  })

  // An unknown SKU falls back to the first, s1, whose coupons are requested. The tap then moves to
  // s2 before either list has come.
  it("waits for the chosen SKU's coupons and ignores those of another", async () => {
    const answers = new Map<unknown, (list: unknown) => void>()
    replies.getKsyCouponForStdSrvOrder = ({ skuId }) => new Promise(resolve => answers.set(skuId, resolve))
    await openStdsrv({ skuId: 'unknown' })
    await tap('币/天')
    expect(find('确认下单')?.disabled).toBe(true)
    answers.get('s2')!([coupon({ couponId: 'for s2' })])
    // The answer for s1 comes last, and must not replace the coupons of s2.
    answers.get('s1')!([coupon({ couponId: 'for s1' })])
    await flushPromises()
    await tap('确认下单')
    await confirmPay()
    expect(sent('createOrderV3')).toMatchObject([{ skuId: 's2', couponId: 'for s2' }])
  })

  // The coupon takes 50 down to 45. When its 30 seconds are over the amount is 50 again, which
  // closes the confirmation of 45.
  it('withdraws the confirmation when its coupon expires', async () => {
    replies.getKsyCouponForStdSrvOrder = () => [coupon({ remainingTime: 30 })]
    await openStdsrv()
    await tap('确认下单')
    await vi.waitFor(() => expect(shown()).toContain('45V币'))
    await wait(30_000)
    expect(shown()).toContain('实付50币')
    expect(shown()).not.toContain('确认支付')
  })

  // Both orders are refused, so the dialog comes back for the second choice. The amount stays the
  // same, so the order without the consultation goes out unconfirmed.
  it('orders without a frozen consultation, or starts a new one', async () => {
    Object.assign(replies, { createOrderV3: refusal('consulting_is_freeze'), createConsulting: () => 'g2' })
    await openStdsrv({ consultingId: '7' })
    await tap('确认下单')
    await confirmPay()
    await tap('立即下单', '重新发起咨询')
    expect(sent('createOrderV3').map(({ consultingId }) => consultingId)).toEqual(['7', ''])
    expect(imUtil.openSrvChat).toHaveBeenCalledWith('g2', true)
  })

  // The buyer confirmed 45, and the coupon runs out behind the dialog. At 50 the retry has to ask
  // first, so still only one order has been sent.
  it('asks again when the amount has changed since the confirmation', async () => {
    replies.getKsyCouponForStdSrvOrder = () => [coupon({ remainingTime: 30 })]
    replies.createOrderV3 = refusal('consulting_is_freeze')
    await openStdsrv({ consultingId: '7' })
    await tap('确认下单')
    await vi.waitFor(() => expect(shown()).toContain('45V币'))
    await confirmPay()
    await vi.waitFor(() => expect(shown()).toContain('聊天已销毁'))
    await wait(30_000)
    await tap('立即下单')
    expect(shown()).toContain('您将支付50V币')
    expect(sent('createOrderV3')).toHaveLength(1)
    await confirmPay()
    // The choice to leave the consultation out outlasts the extra confirmation.
    expect(sent('createOrderV3').map(({ consultingId }) => consultingId)).toEqual(['7', ''])
  })

  it('leaves for the order list when a success names no group', async () => {
    const navigateTo = vi.spyOn(router, 'navigateTo').mockImplementation(() => {})
    replies.createOrderV3 = () => undefined
    const { paid } = await openStdsrv()
    await tap('确认下单')
    await confirmPay()
    expect(navigateTo).toHaveBeenCalledWith('/pagesStdsrvOrder/index')
    expect([shown(), paid()]).toEqual(['', undefined])
  })

  // A failed connection offers the retry, whose answer says that the product is gone. Its id is
  // then left in storage for the service list.
  it('offers a retry after a failed load, and closes for a product that is gone', async () => {
    replies.getSrvProductInfo = refusal('device_no_network')
    await openStdsrv()
    replies.getSrvProductInfo = refusal('data_not_found')
    await tap('点击重试', '确认')
    expect([shown(), storage.get('stdsrv_not_found_product_id')]).toEqual(['', 'p1'])
  })
})

describe('the C2C sheet', () => {
  const couponInfo = { couponId: 'c1', discountAmount: '5.00' }
  // Each choice is priced by a request of its own, so this list tells the order of the choices. In
  // the replies below -1 brings the coupon, -2 the first-order discount and '' neither.
  const choices = () => sent('prepare').map(({ couponId }) => couponId)

  it('has the server price each choice, and orders at that price', async () => {
    replies.prepare = ({ couponId }) =>
      quote({
        couponList: [coupon()],
        firstOrderDiscountInfo: { rate: 95, discountAmount: '2.50' },
        ...(couponId === -1 && { couponInfo, payAmount: '45.00' }),
        ...(couponId === -2 && { isUseFirstOrderDiscount: true, payAmount: '47.50' }),
      })
    await openC2c()
    // The sheet opens with the coupon applied, so tapping it takes it off and sends ''.
    await tap('本单优惠', '立减券', '确定')
    expect(shown()).toContain('2张可使用')
    await tap('本单优惠', '首单折扣', '确定', '立即支付')
    expect(shown()).toContain('首单价9.5折-2.50币')
    await confirmPay()
    expect(choices()).toEqual([-1, '', -2])
    // The price goes back as the string the server gave, with the SKU version of the same quote.
    expect(sent('create')).toMatchObject([{ skuId: 's1', skuVersion: 3, price: '47.50', couponId: -2 }])
  })

  // Three prices are asked for: at the opening, at the expiry after 30 seconds, and once the
  // server has refused the order.
  it('prices again when the applied coupon expires, and after a stale order', async () => {
    replies.prepare = ({ couponId }) =>
      quote(couponId === -1 ? { couponList: [coupon({ remainingTime: 30 })], couponInfo, payAmount: '45.00' } : {})
    replies.create = refusal('gamer_not_join_discount_activity')
    await openC2c()
    await wait(30_000)
    await tap('立即支付')
    await confirmPay()
    expect(sent('create')).toMatchObject([{ price: '50.00', couponId: '' }])
    expect(choices()).toEqual([-1, '', ''])
  })

  // The answer for s1 is held back until s2 is shown. Its price of 1.00 must then change nothing,
  // nor leave the loading sign on.
  it('ignores the late price of another SKU', async () => {
    let answerFirst = (_: unknown) => {}
    replies.prepare = ({ skuId }) => (skuId === 's1' ? new Promise(resolve => (answerFirst = resolve)) : quote())
    const { open } = await openC2c()
    await open('s2')
    answerFirst(quote({ payAmount: '1.00' }))
    await flushPromises()
    expect(shown()).toContain('合计50.00币')
    expect(loading.show).toBe(false)
  })

  it('takes a success without data as an order', async () => {
    replies.create = () => undefined
    const { paid } = await openC2c()
    await tap('立即支付')
    await confirmPay()
    // The event still comes, with an empty account, because a missing body doesn't mean that the
    // order failed.
    expect([paid(), shown()]).toEqual([[['']], ''])
  })

  it('shows only the refusal when the seller is busy', async () => {
    replies.prepare = refusal('c2c_order.create.qvp_exclusive_ing')
    await openC2c()
    // Anchored at both ends, so any other visible popup text, such as that of the sheet, would
    // fail it.
    await vi.waitFor(() => expect(shown()).toMatch(/^refused: \S+exclusive_ing\s*确认$/))
    await tap('确认')
    expect([shown(), loading.show]).toEqual(['', false])
  })
})

describe('buying again', () => {
  // Runs the check that precedes a repeat order with the given answer, and returns once its popup
  // or sheet has had time to open.
  async function check(bizType: string, isOrderPlaceable: boolean, keepsLastOrder = false) {
    replies.oneMoreOrderPreCheck = () => ({ productId: 'p1', skuId: 's1', bizType, isOrderPlaceable })
    const wrapper = mount(OneMoreOrder, { props: { keepsLastOrder }, global: place.global })
    await wrapper.vm.showBuyStdsrvPopup('o1')
    await flushPromises()
    return wrapper
  }

  // Only a P2P order whose gamer is busy needs the extra tap to be matched with another. That
  // drops the link to the last order, unless the component is told to keep it.
  it.each([
    ['P2P', true, false, [], 'o1'],
    ['KF', false, false, [], 'o1'],
    ['P2P', false, false, ['立即匹配'], ''],
    ['P2P', false, true, ['立即匹配'], 'o1'],
  ])('%s, gamer free: %s, keeps the last order: %s', async (bizType, isFree, keeps, taps, lastOrderId) => {
    const wrapper = await check(bizType, isFree, keeps)
    await tap(...taps, '确认下单')
    await confirmPay()
    expect(sent('createOrderV3')).toMatchObject([{ lastOrderId }])
    expect(wrapper.emitted('paySucc')).toEqual([['g1']])
  })

  it("leads to the other services when a product's only gamer is busy", async () => {
    const redirectTo = vi.spyOn(router, 'redirectTo').mockImplementation(() => {})
    await check('P2PS', false)
    await tap('寻找其他vez')
    expect(redirectTo).toHaveBeenCalledWith('/pagesTabbar/service/service')
  })
})
