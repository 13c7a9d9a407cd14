import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openPage } from '../../../tests/inPage'
import NavBar from './NavBar.vue'

it('keeps the phone’s clock readable: white above a dark header, black once the bar is white', async () => {
  const { page, global } = await openPage()
  const bar = mount(NavBar, { props: { whiteFrom: 10, color: 'var(--color-text-inverse)', offset: 10 }, global })
  expect(page.lightStatusBar).toBe(true)
  await bar.setProps({ offset: 11 })
  expect(page.lightStatusBar).toBe(false)
  await bar.setProps({ offset: 0, color: undefined }) // an error view
  expect(page.lightStatusBar).toBe(false)
  await bar.setProps({ whiteFrom: undefined, color: 'var(--color-text-inverse)' }) // a header that stays dark
  expect(page.lightStatusBar).toBe(true)
})
