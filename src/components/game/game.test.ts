import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { openPage } from '../../../tests/inPage'
import { countFollower } from './followCount'
import GameHead from './GameHead.vue'
import GameIntro from './GameIntro.vue'

vi.mock('@/utils/chat/imUtil')

it.each([
  [99, 1, 100],
  ['99', 1, 100],
  ['1.2W', 1, '1.2W'],
  [undefined, -1, 0],
] as const)('%s followers and %i make %s', (followNum, change, expected) => {
  expect(countFollower(followNum, change)).toBe(expected)
})

it.each([
  [0, '--点评人数不足'],
  [1000, '1000vez推荐'],
  [1001, '1000+vez推荐'],
])('shows %i ratings as %s', async (ratingTotalCount, text) => {
  const { global } = await openPage()
  const head = mount(GameHead, {
    global,
    props: { game: { gameId: '1', name: '', logo: '', ratingTotalCount }, isDetail: true },
  })
  expect(head.get('.game-rating').text().replace(' ', '')).toBe(text)
})

it.each([
  [60, false],
  [61, true],
])('an intro of %i characters can be opened: %s', async (length, canOpen) => {
  const { global } = await openPage()
  const intro = mount(GameIntro, { global, props: { game: { intro: '字'.repeat(length) } } })
  expect(intro.find('button').exists()).toBe(canOpen)
})
