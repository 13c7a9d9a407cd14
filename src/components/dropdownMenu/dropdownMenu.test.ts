import { mount } from '@vue/test-utils'
import { beforeAll, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { openPage } from '../../../tests/inPage'
import DropdownMenu from './DropdownMenu.vue'
import DropdownMenuItem from './DropdownMenuItem.vue'
import { captionOf, isMarked, type MenuValue } from './menu'

vi.mock('@/utils/chat/imUtil')

let place: Awaited<ReturnType<typeof openPage>>
beforeAll(async () => {
  place = await openPage()
})

it.each<[MenuValue, string, string, boolean]>([
  ['new', '最新', '最新', true],
  ['gone', '', '排序', true],
  ['', '默认', '排序', false],
  [0, '零', '排序', false],
  [undefined, '', '排序', false],
  [[], '', '排序', true],
])('a filter at %o reads "%s"', (value, valueLabel, caption, marked) => {
  const entry = { title: '排序', valueLabel, value, disabled: false }
  expect([captionOf(entry), isMarked(entry, 1), isMarked(entry, 1, undefined, 1)]).toEqual([caption, marked, true])
})

const options = [
  { label: '默认', value: '' },
  { label: '一', value: 1 },
  { label: '壹', value: '1' },
]
async function menu() {
  const sort = ref<string | number>('')
  const game = ref<string | number>('1')
  const withGame = ref(true)
  const change = vi.fn()
  const wrapper = mount(
    defineComponent(
      () => () =>
        h('div', [
          h('button', { class: 'elsewhere' }),
          h(DropdownMenu, null, () => [
            h(DropdownMenuItem<string | number>, {
              title: '排序',
              options,
              value: sort.value,
              'onUpdate:value': (value: string | number) => {
                sort.value = value
              },
              onChange: change,
            }),
            withGame.value && h(DropdownMenuItem<string | number>, { title: '游戏', options, value: game.value }),
            h(DropdownMenuItem<string>, { title: '停用', value: '', disabled: true }),
          ]),
        ]),
    ),
    { global: place.global, attachTo: place.page.scroller },
  )
  await nextTick()
  const texts = (selector: string) => wrapper.findAll(selector).map(one => one.text())
  return {
    sort,
    withGame,
    change,
    bar: () => texts('.dropdown-entry'),
    open: () => texts('.dropdown-entry[aria-expanded=true]')[0],
    outside: (selector: string) => wrapper.get(selector).trigger('click'),
    chosen: () => texts('.dropdown-options .chosen'),
    tap: (text: string, among = '.dropdown-entry') =>
      wrapper
        .findAll(among)
        .find(button => button.text() === text)!
        .trigger('click'),
  }
}

it('opens one filter at a time, and closes with a choice, with the same choice too', async () => {
  const { tap, open, bar, chosen, sort, change } = await menu()
  expect([bar(), open()]).toEqual([['排序', '壹', '停用'], undefined])
  await tap('壹')
  expect([open(), chosen()]).toEqual(['壹', ['壹']])
  await tap('排序')
  expect([open(), chosen()]).toEqual(['排序', ['默认']])
  for (const times of [1, 2]) {
    if (times === 2) await tap('一')
    await tap('一', '.dropdown-options button')
    expect([bar()[0], open(), sort.value, change.mock.calls.length]).toEqual(['一', undefined, 1, times])
  }
  await tap('停用')
  expect(open()).toBeUndefined()
})

it('closes with a tap anywhere else, and then leaves the next press back alone', async () => {
  const { tap, open, outside } = await menu()
  for (const selector of ['.dropdown-area', '.elsewhere']) {
    await tap('壹')
    expect([open(), place.page.layers.length]).toEqual(['壹', 1])
    await outside(selector)
    expect([open(), place.page.layers.length]).toEqual([undefined, 0])
  }
})

it('forgets a filter that leaves, and closes when it was open', async () => {
  const { tap, open, bar, withGame } = await menu()
  await tap('壹')
  withGame.value = false
  await nextTick()
  expect([bar(), open()]).toEqual([['排序', '停用'], undefined])
  await tap('排序')
  expect(open()).toBe('排序')
})
