import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { useFlight, useRest } from './flight'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/** A list that is scrolled by these distances, one a frame, and then gets a new picture. */
async function pictureAfter(distances: number[]) {
  const isThere = ref(false)
  const Picture = defineComponent({
    setup() {
      const isSeen = useRest()
      return () => (isSeen.value ? 'picture' : 'ground')
    },
  })
  let fly: (top: number) => void
  const list = mount(
    defineComponent({
      setup() {
        fly = useFlight()
        return () => (isThere.value ? h(Picture) : 'empty')
      },
    }),
  )
  let top = 0
  for (const distance of distances) {
    vi.advanceTimersByTime(16)
    fly!((top += distance))
  }
  isThere.value = true
  await list.vm.$nextTick()
  return list
}

test.each([
  ['read', [8, 8, 8], 'picture'],
  ['taken to another place', [0, 5000], 'picture'],
  ['thrown', [60, 60, 60], 'ground'],
  ['thrown, and slow again', [60, 60, 60, 5], 'picture'],
])('a list that is %s', async (_, distances, shown) => {
  expect((await pictureAfter(distances)).text()).toBe(shown)
})

test('what waited comes when the list rests, and stays', async () => {
  const list = await pictureAfter([60, 60, 60])
  vi.advanceTimersByTime(100)
  await list.vm.$nextTick()
  expect(list.text()).toBe('picture')
})
