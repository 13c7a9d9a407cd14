import { mount } from '@vue/test-utils'
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { openPage } from '../../../tests/inPage'
import { isThrow } from './cardStack'
import SwiperCard from './SwiperCard.vue'

vi.mock('@/utils/chat/imUtil')

it.each([
  { distance: 100, time: 900, thrown: true },
  { distance: -100, time: 900, thrown: true },
  { distance: 80, time: 100, thrown: true },
  { distance: 80, time: 200, thrown: false },
  { distance: 0, time: 0, thrown: false },
])('on a screen of 375 px, $distance px in $time ms throw a card: $thrown', ({ distance, time, thrown }) => {
  expect(isThrow(distance, time, 375)).toBe(thrown)
})

let place: Awaited<ReturnType<typeof openPage>>
beforeAll(async () => {
  place = await openPage()
  Object.defineProperty(place.page.scroller, 'clientWidth', { value: 375 })
})
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/** A stack of so many banners, called 1, 2, 3 ... */
function stack(count: number, autoPlay = false) {
  const cards = Array.from({ length: count }, (_, i) => ({ id: String(i + 1), path: `/${i + 1}.png`, linkUrl: '' }))
  const wrapper = mount(SwiperCard, { props: { cards, autoPlay }, global: place.global })
  const finger = (type: string, x: number) =>
    wrapper.trigger(type, { touches: type === 'touchend' ? [] : [{ pageX: x }] })
  return {
    wrapper,
    finger,
    order: () =>
      wrapper
        .findAll('img')
        .map(img => img.attributes('src')!.slice(1, -4))
        .join(''),
    async wait(ms: number) {
      await vi.advanceTimersByTimeAsync(ms)
      await nextTick()
    },
  }
}

it.each([
  { count: 1, after: '1' },
  { count: 2, after: '21' },
  { count: 5, after: '234' },
])('of $count cards, the thrown one comes last', async ({ count, after }) => {
  const { finger, order, wait } = stack(count)
  await finger('touchstart', 0)
  await finger('touchmove', 120)
  await finger('touchend', 120)
  await wait(300)
  expect(order()).toBe(after)
})

it('autoplays, but not while touched or after unmounting', async () => {
  const { wrapper, finger, order, wait } = stack(4, true)
  await wait(300)
  expect(order()).toBe('234')
  await wait(5000)
  expect(order()).toBe('341')
  await finger('touchstart', 0)
  await wait(20_000)
  expect(order()).toBe('341')
  await finger('touchend', 0)
  await wait(5000)
  expect(order()).toBe('412')
  wrapper.unmount()
  expect(vi.getTimerCount()).toBe(0)
})

it('takes other banners in their own order', async () => {
  const { wrapper, order, wait } = stack(3, true)
  await wait(300)
  await wrapper.setProps({
    cards: [
      { id: '7', path: '/7.png', linkUrl: '' },
      { id: '8', path: '/8.png', linkUrl: '' },
    ],
  })
  expect(order()).toBe('78')
})
