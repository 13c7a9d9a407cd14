import { chatAddress } from '../../bench/chatMeasures.mjs'
import { expect, type Phone } from '../fixtures'

/** The steps of one user in the chat on top. */
export function chatOn({ page, top, open }: Phone) {
  const list = top.locator('#messageScrollList')
  const editor = top.getByPlaceholder('请输入消息')
  const row = (text: string | RegExp) => list.locator('.message-li').filter({ hasText: text })
  return {
    page,
    top,
    list,
    editor,
    row,
    async open(conversationID: string, query = '') {
      await open(chatAddress(conversationID) + query)
      await expect(list.locator('.top-line')).not.toHaveText('加载中...')
    },
    async say(text: string) {
      await editor.fill(text)
      await editor.press('Enter')
    },
    /** Presses a message until its tool opens, and chooses an action. */
    async choose(text: string | RegExp, action: string) {
      const menu = top.getByRole('menu')
      // A list that is still scrolling to a new message ignores the press, so press again as a user would.
      await expect(async () => {
        if (await menu.isVisible()) return
        await list.locator('.body').filter({ hasText: text }).last().hover({ timeout: 2_000 })
        await page.mouse.down()
        await menu.waitFor({ timeout: 2_000 }).finally(() => page.mouse.up())
      }).toPass({ timeout: 10_000 })
      await top.getByRole('menuitem', { name: action }).tap()
    },
  }
}
