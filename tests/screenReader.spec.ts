/*
 * Opens one kind of overlay per case and checks that focus moves into it, that the page below
 * drops out of the accessibility tree, and that going back returns focus to the opener.
 */
import { expect, test } from './fixtures'
import { button } from './steps'

const cases: [above: string, address: string, opener: string, inside: string | RegExp][] = [
  ['a sheet', '/', '发布', '发布动态'],
  ['a question', '/pagesMy/setting/setting', '退出登录', '取消'],
  ['a picture', '/pagesGame/detail?gameId=1001', '查看图片', ''],
]
for (const [above, address, opener, inside] of cases)
  test(`a screen reader finds ${above}, but not the page below it`, async ({ page, open, top, loginAs }) => {
    await loginAs()
    await open(address)
    const body = page.locator('body')
    await button(top, opener).tap()
    // Browsers show a reader what has the focus, even if it is hidden.
    await expect(page.getByRole('dialog')).toBeFocused()
    if (inside) await expect(button(body, inside)).toBeVisible()
    // Role lookups skip what is hidden from assistive technology, so zero matches means the opener
    // is hidden, even if it can still be seen.
    await expect(button(body, opener)).toHaveCount(0)
    await page.goBack()
    await expect(button(top, opener)).toBeFocused()
  })
