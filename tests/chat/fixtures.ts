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
      await list.locator('.body').filter({ hasText: text }).last().hover()
      await page.mouse.down()
      await top.getByRole('menu').waitFor()
      await page.mouse.up()
      await top.getByRole('menuitem', { name: action }).tap()
    },
  }
}
