/*
 * Sets three prices in the editor, each under a different disturbance: an impossible rate, a phone
 * call, and a keyboard that could cover the lower field. The steps share one unsaved list, and the
 * final check reads all three results from it after the back key was pressed.
 */
import { expect, test } from '../fixtures'
import { button, dialogWith, expectAboveKeyboard, setVisibility, tapTwice } from '../steps'

test('the price editor copes with the keyboard, a phone call and the back key', async ({
  page,
  top,
  open,
  loginAs,
}) => {
  const editor = dialogWith(top, '常规折扣价(V币)')
  const normalRate = editor.getByLabel('请输入常规折扣范围')
  const turn = (name: string) => editor.getByRole('switch', { name }).tap()
  const tick = (name: string) => top.getByRole('checkbox', { name })
  async function save() {
    await tapTwice(button(editor, '保存'))
    await expect(editor).toBeHidden()
  }

  await loginAs('小鱼干')
  await open('/pagesMy/acceptOrderSet/gameSkuSet?gameId=1001')

  await test.step('an empty field is not filled in unseen', async () => {
    await tick('排位双排').tap()
    await normalRate.tap()
    await button(editor, '保存').tap()
    await expect(page.getByText('请填写常规折扣范围')).toBeVisible()
    await normalRate.pressSequentially('9.')
    // The typed dot is dropped and leaves 9. That is corrected as soon as the switch is tapped,
    // and the field then shows 60.
    await expect(normalRate).toHaveValue('9')
    await turn('设为优先推荐')
    await expect(normalRate).toHaveValue('60')
    await save()
  })

  await test.step('the call takes neither the saved edit nor the half-typed rate', async () => {
    await tick('轻松一局').tap()
    await normalRate.fill('8')
    // A dispatched blur event does not move the focus, so the 5 typed after the call still lands
    // behind the 8. The result is 85, and 85% of 12.5 is 10.625.
    await normalRate.dispatchEvent('blur')
    await setVisibility(page, 'hidden')
    await setVisibility(page, 'visible')
    await page.keyboard.type('5')
    await expect(editor).toContainText('10.625V')
    await turn('设为优先推荐')
    await save()
  })

  await test.step('the lower field stays in view while it is typed in', async () => {
    await tick('娱乐陪玩').tap()
    await normalRate.fill('90')
    await turn('首单折扣')
    const firstRate = editor.getByLabel('请输入首单折扣范围')
    // The 7 is not kept either: the list at the end shows 30% for the first order.
    await firstRate.fill('7')
    await expectAboveKeyboard(editor, firstRate)
    // A sheet that closes without motion lets no second tap through either.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await save()
  })

  await page.goBack()
  // The back key raises a question, and staying must keep the unsaved prices.
  await button(top, '暂不退出').tap()
  // The numbers follow the order in which the services were recommended, not their place in the
  // list.
  await expect(top.getByRole('listitem').filter({ has: page.getByRole('checkbox', { checked: true }) })).toHaveText([
    /娱乐陪玩.*45V\s*90%.*15V\s*30%.*否/,
    /轻松一局.*10\.625V\s*85%.*优先推荐\s*2/,
    /排位双排.*18V\s*60%.*优先推荐\s*1/,
  ])
})
