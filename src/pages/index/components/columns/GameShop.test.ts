import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { BenefitCard, GamerCard } from '@/api/benefitCard'
import { http } from '@/utils/network/http'
import { openPage } from '../../../../../tests/inPage'
import GameShop from './GameShop.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const offline = () => Promise.reject({ code: 'device_no_network', message: '网络异常！' })
const answer = (data: unknown) => async () => ({ code: 'succ', data })
const held = (gamerCard: Partial<GamerCard>, periodType = 'MONTH') =>
  ({ cardId: '1', periodType, gamerCard }) as BenefitCard

async function openShop(cards: ReturnType<typeof answer>, products = answer([])) {
  const { global } = await openPage()
  vi.spyOn(http, 'get').mockImplementation(cards)
  vi.spyOn(http, 'post').mockImplementation(products)
  const shop = mount(GameShop, { global, props: { gameId: '7' } })
  await flushPromises()
  return shop
}

it.each([
  [
    held({ receiveStatus: 'WAIT', receiveCount: 1, bagTotalCount: 3, endDt: '2024-05-01 23:59:59' }),
    '已领1/3有效期至2024-05-01领取',
    '33',
  ],
  [
    held({ receiveStatus: 'DONE', receiveCount: 2, bagTotalCount: 2, canRenewalDay: 3 }),
    '已领2/2礼包已领完您的权益卡即将在3天后过期提前续约',
    '100',
  ],
  [held({ canRenewalDay: 0 }), '已领0/0', '0'],
  [held({ receiveStatus: 'WAIT', endDt: '2024-05-01' }, 'ONCE'), '有效期至2024-05-01礼包已发放', undefined],
])('a held card says where its holder stands: %#', async (card, text, progress) => {
  const shop = await openShop(answer([card]))
  expect(shop.text().replace(/\s/g, '')).toBe(text)
  expect(shop.findAll('[role=progressbar]')[0]?.attributes('aria-valuenow')).toBe(progress)
})

it.each([
  ['nothing on sale', answer([]), answer([]), /^商品正在上架/],
  ['failed cards are not "nothing"', offline, answer([]), /^权益卡加载失败，点击重试$/],
  ['failed products leave the cards', answer([held({})]), offline, /已领.*网络异常！点击重试/],
])('%s', async (_, cards, products, text) => {
  expect((await openShop(cards, products)).text()).toMatch(text)
})

it('cards that were read before a bag was received do not offer it again', async () => {
  const waiting = () => answer([held({ receiveStatus: 'WAIT', receiveCount: 4, bagTotalCount: 10 })])()
  const shop = await openShop(waiting, offline)
  let arrive!: () => void
  const outdated = new Promise<void>(resolve => (arrive = resolve)).then(waiting)
  vi.mocked(http.get).mockReturnValueOnce(outdated).mockImplementation(offline)
  await shop.get('.empty-view button').trigger('click').then(flushPromises)

  vi.mocked(http.post).mockImplementation(answer([{ receiveStatus: 'RECEIVED' }]))
  await shop.get('.holding-state button').trigger('click').then(flushPromises)
  arrive()
  await flushPromises()
  expect(shop.get('.holding-state').text()).toMatch(/5\/10.*明日可领/)
})
