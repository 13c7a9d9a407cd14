import { mount } from '@vue/test-utils'
import { SwipeItem } from 'vant'
import { expect, test } from 'vitest'
import SlideButton from './SlideButton.vue'

test('a tap opens the slide under the finger, a keyboard the one in view', async () => {
  const carousel = mount(SlideButton, { props: { slides: ['a', 'b'] }, slots: { default: '<img />' } })
  await carousel.findAllComponents(SwipeItem)[1]!.trigger('click')
  await carousel.get('button').trigger('click')
  expect(carousel.emitted('open')).toEqual([
    ['b', 1],
    ['a', 0],
  ])
})
