import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { useFastScroll, useDeferredRender } from './fastScroll'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/** Scrolls a list by these distances, one per frame, then adds an image. */
async function pictureAfter(distances: number[], frameTime = 16) {
  const isThere = ref(false)
  const Picture = defineComponent({
    setup() {
      const isSeen = useDeferredRender()
      return () => (isSeen.value ? 'picture' : 'placeholder')
    },
  })
  let trackScroll: (top: number) => void
  const list = mount(
    defineComponent({
      setup() {
        trackScroll = useFastScroll()
        return () => (isThere.value ? h(Picture) : 'empty')
      },
    }),
  )
  let top = 0
  for (const distance of distances) {
    vi.advanceTimersByTime(frameTime)
    trackScroll!((top += distance))
  }
  isThere.value = true
  await list.vm.$nextTick()
  return list
}

test.each([
  ['read', [8, 8, 8], 'picture'],
  ['taken to another place', [0, 5000], 'picture'],
  ['flung', [60, 60, 60], 'placeholder'],
  ['flung, and slow again', [60, 60, 60, 5], 'picture'],
])('a list that is %s', async (_, distances, shown) => {
  expect((await pictureAfter(distances)).text()).toBe(shown)
})

test.each([
  ['late frames of a fling', 50, 'placeholder'],
  ['steps with pauses between them', 300, 'picture'],
])('%s', async (_, frameTime, shown) => {
  expect((await pictureAfter([60, 60, 60], frameTime)).text()).toBe(shown)
})

test('a deferred image renders when scrolling stops, and stays', async () => {
  const list = await pictureAfter([60, 60, 60])
  vi.advanceTimersByTime(100)
  await list.vm.$nextTick()
  expect(list.text()).toBe('picture')
})
