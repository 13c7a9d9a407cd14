import { DOMWrapper, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import * as pages from '@shell/pages'
import type { InputOf } from '@/api/contract'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../tests/inPage'
import { coupon } from '../../../tests/orders/coupon'
import BuyServe from '../buyServe.vue'
import CustomUserOrderDetail from '../customUserOrderDetail.vue'
import OrderComment from '../userOrder/orderComment.vue'
import PayOrder from '../userOrder/payOrder.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/mixins/basics', async original => ({
  ...(await original<object>()),
  isLogin: { value: true },
  isLoginGo: () => true,
}))

type Replies = Record<string, () => unknown>
const failure = (code: string) => () => Promise.reject(Object.assign(new Error(`failed: ${code}`), { code }))
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

/** Opens a page. `replies` answer by the last fixed word of the path. */
async function open(component: Component, address: string, replies: Replies) {
  const { page, frame, global } = await openPage(`/pagesOrder/${address}`)
  vi.useFakeTimers()
  const requests: [name: string, input: unknown][] = []
  async function answer(path: string, input: unknown) {
    const name = path.split('/').findLast(word => !word.startsWith(':'))!
    requests.push([name, input])
    return { data: await replies[name]?.() }
  }
  vi.spyOn(http, 'get').mockImplementation(answer as never)
  vi.spyOn(http, 'post').mockImplementation(answer as never)
  mount(component, { global, attachTo: page.scroller })
  await wait()

  const screen = new DOMWrapper(frame)
  async function tap(...texts: string[]) {
    for (const text of texts) {
      await screen
        .findAll('button')
        .findLast(button => button.text().includes(text))!
        .trigger('click')
      await wait()
    }
  }
  const sent = (name: string) => requests.filter(request => request[0] === name).map(request => request[1])
  return { screen, tap, sent }
}

async function leaveAndReturn() {
  for (const move of [() => pages.navigateTo({ url: '/pagesOrder/walletRecharge' }), () => pages.navigateBack()]) {
    void move()
    await wait(1000)
  }
}

beforeEach(() => {
  localStorage.clear()
  vi.spyOn(view, 'showToast')
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

describe('the buy page', () => {
  const service =
    (...prices: number[]) =>
    () => ({
      gamerId: '2',
      nickname: '夜航船',
      priceDesSpecs: prices.map(value => ({ id: `s${value}`, fieldName: '次', value })),
    })
  const offer = (): Replies => ({
    getMyVcoinBalance: () => 100,
    getSkillsrvDetailForCreateOrderBefore: service(12.5, 30),
    getKsyCouponForOrder: () => [coupon({ minAmount: 20 })],
  })

  it('does not pay with a coupon whose threshold a lower quantity misses', async () => {
    const { screen, tap } = await open(BuyServe, 'buyServe?id=1', offer())
    await screen.get('.van-stepper__plus').trigger('click')
    await tap('优惠券', '立减券', '确定')
    expect(screen.text()).toContain('实付20币')
    await screen.get('.van-stepper__minus').trigger('click')
    await tap('确认下单')
    expect(view.showToast).toHaveBeenLastCalledWith('未达到优惠券使用门槛～')
    expect(screen.text()).not.toContain('确认支付')
  })

  it('keeps the chosen option when the seller offers others', async () => {
    const replies = offer()
    const { tap, sent } = await open(BuyServe, 'buyServe?id=1', replies)
    await tap('30币')
    replies.getSkillsrvDetailForCreateOrderBefore = service(66, 30, 40)
    await leaveAndReturn()
    await tap('确认下单', '立即支付')
    expect(sent('create')).toMatchObject([{ skillsrvSpecId: 's30' }])
  })

  it('returns to the first option when the chosen one is gone, and leaves after a success without data', async () => {
    const redirect = vi.spyOn(router, 'redirectTo').mockReturnValue(undefined)
    const replies = offer()
    const { tap, sent } = await open(BuyServe, 'buyServe?id=1', replies)
    await tap('30币', '优惠券', '立减券', '确定')
    replies.getSkillsrvDetailForCreateOrderBefore = service(12.5)
    await leaveAndReturn()
    await tap('确认下单', '立即支付')
    expect(sent('create')).toMatchObject([{ skillsrvSpecId: 's12.5', couponId: null }])
    expect(redirect).toHaveBeenCalledWith('/pagesStdsrvOrder/index')
  })

  it('shows the new price after an order at the old one was refused', async () => {
    const replies: Replies = { ...offer(), create: failure('skillsrv_order.refused') }
    const { screen, tap } = await open(BuyServe, 'buyServe?id=1', replies)
    replies.getSkillsrvDetailForCreateOrderBefore = service(16)
    await tap('确认下单', '立即支付')
    expect(screen.text()).toContain('实付16币')
  })

  it('shows the new prices after the old ones were refused', async () => {
    const replies: Replies = { ...offer(), create: failure('skillsrv_order.refused') }
    const { screen, tap } = await open(BuyServe, 'buyServe?id=1', replies)
    replies.getSkillsrvDetailForCreateOrderBefore = service(15)
    await tap('确认下单', '立即支付')
    expect(screen.text()).toContain('实付15币')
  })

  it.each([
    ['server_no_response', true],
    ['skillsrv_order.refused', false],
  ])('after %s, a retry without the spent coupon repeats the order: %s', async (code, repeats) => {
    const replies: Replies = { ...offer(), create: failure(code) }
    const { tap, sent } = await open(BuyServe, 'buyServe?id=1', replies)
    await tap('30币', '优惠券', '立减券', '确定')
    replies.getKsyCouponForOrder = () => []
    for (const _ of [1, 2]) {
      await tap('确认下单', '立即支付')
      await wait(1000)
    }
    const [first, second] = sent('create') as InputOf<'POST /skillsrvOrder/create'>[]
    expect([!!first!.couponId, second!.couponId]).toEqual([true, null])
    expect(second!.requestId === first!.requestId).toBe(repeats)
  })

  it.each([
    ['SKILLSRV_NOT_FOUND', 'failed: SKILLSRV_NOT_FOUND'],
    ['server_no_response', '点击重试'],
  ])('after %s shows "%s"', async (code, text) => {
    const { screen } = await open(BuyServe, 'buyServe?id=1', { getSkillsrvDetailForCreateOrderBefore: failure(code) })
    expect(screen.text()).toContain(text)
    expect(screen.text()).not.toContain('确认下单')
  })
})

describe('a customized order', () => {
  const openOrder = (fields: object, replies: Replies = {}) =>
    open(CustomUserOrderDetail, 'customUserOrderDetail?orderId=1', {
      getMyVcoinBalance: () => 66,
      ...replies,
      getCustomizedOrder: () => ({
        status: 'WAIT_PAY',
        orderIdentity: 'BUY',
        canRefund: true,
        payAmount: 66,
        payCutoffDt: 0,
        housekeepezAvuzeId: '2',
        buyGamerId: '1',
        ...fields,
      }),
    })

  it.each<[object, (() => unknown) | undefined, string[]]>([
    [{}, undefined, ['取消订单', '立即付款']],
    [{ canRefund: false }, () => 65.99, ['立即充值']],
    [{ canRefund: false }, failure('server_no_response'), ['立即付款']],
    [{ orderIdentity: 'HOUSEKEEPER' }, undefined, ['取消订单']],
    [{ status: 'SERVICE' }, undefined, ['申请退款', '确认完成']],
    [{ status: 'SERVICE', canRefund: false }, undefined, ['确认完成']],
    [{ status: 'SERVICE', orderIdentity: 'HOUSEKEEPER' }, undefined, []],
    [{ status: 'REFUND_APPLY', orderIdentity: 'HOUSEKEEPER' }, undefined, []],
  ])('offers its steps: %o', async (fields, balance, steps) => {
    const { screen } = await openOrder(fields, balance && { getMyVcoinBalance: balance })
    expect(screen.findAll('button').flatMap(button => button.text() || [])).toEqual(steps)
  })

  it('says that its time is up even if it cannot be read again', async () => {
    const { screen } = await openOrder({ payCutoffDt: 5 })
    vi.mocked(http.get).mockImplementation(failure('device_no_network'))
    await wait(6000)
    expect(screen.text()).toContain('超时未付款')
  })

  it('is read once more when its time is up, also after several returns', async () => {
    const fields = { payCutoffDt: 65 }
    const { screen, sent } = await openOrder(fields)
    await leaveAndReturn()
    await leaveAndReturn()
    expect(screen.get('[role=timer]').text()).toMatch(/^01分0[45]秒$/)
    const reads = sent('getCustomizedOrder').length
    fields.payCutoffDt = 0
    await wait(200_000)
    expect(sent('getCustomizedOrder')).toHaveLength(reads + 1)
  })
})

it('sends a review once, when it is complete', async () => {
  const { screen, tap, sent } = await open(OrderComment, 'userOrder/orderComment?orderId=1&gamerId=2', {
    getDetail: () => ({ targetGamerId: '2' }),
  })
  for (const [row, stars] of [5, 4, 3].entries())
    await screen.findAll('.stars button')[row * 5 + stars - 1]!.trigger('click')
  await tap('提交')
  expect(view.showToast).toHaveBeenLastCalledWith('请输入评价')
  await screen.get('textarea').setValue('很好')
  await wait(1000)
  await tap('提交')
  await wait(1000)
  await tap('提交')
  expect(sent('submitGamerSkillsrvComment')).toMatchObject([
    {
      skillsrvOrderId: '1',
      serviceExperience: 5,
      undertakingSpeed: 4,
      personnelAttitude: 3,
      content: '很好',
      screenshotImgs: null,
    },
  ])
})

describe('the pay result', () => {
  const status = (platformPayStatus: string) => () => ({ platformPayStatus })

  it.each([
    ['?orderId=1', status('PAY_SUCC'), 1, false],
    ['?orderId=1&type=custom', status('NOT_PAY'), 1, true],
    ['?orderId=1', status('PAYING'), 31, true],
    ['?orderId=1', failure('server_no_response'), 1, true],
    ['', status('PAY_SUCC'), 0, true],
  ])('case %#: %s', async (query, queryOrderPayStatus, requests, leaves) => {
    const redirect = vi.spyOn(router, 'redirectTo').mockReturnValue(undefined)
    const { screen, sent } = await open(PayOrder, `userOrder/payOrder${query}`, { queryOrderPayStatus })
    await wait(60_000)
    expect(sent('queryOrderPayStatus')).toHaveLength(requests)
    expect(redirect.mock.calls).toEqual(leaves ? [['/pagesStdsrvOrder/index']] : [])
    expect(screen.text().includes('付款成功')).toBe(!leaves)
  })
})
