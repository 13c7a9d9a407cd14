import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('a player chooses a game role, finds a product and takes three of a size to the order @iphone', async ({
  page,
  top,
  open,
  loginAs,
}) => {
  await loginAs('阿柚')
  await open('/pagesShop/shop?gameId=1001')
  await button(top, '请选择角色').tap()
  await button(dialogWith(top, '选择游戏角色'), '确定').tap()
  await expect(button(top, '一区·晨曦之城 —阿柚')).toBeVisible()

  await top.getByRole('tab', { name: '周边' }).tap()
  await top.getByRole('tab', { name: '价格' }).tap()
  const products = top.locator('.product-item')
  await expect(products.first()).toContainText('限定徽章')
  await products.filter({ hasText: /主题T恤\s*凭/ }).tap()
  await button(top, '立即购买').tap()
  const sheet = dialogWith(top, '库存')
  await expect(button(sheet, '晨曦橙')).toBeDisabled()
  await button(sheet, 'L').tap()
  await button(sheet, 'L').tap()
  await button(sheet, '立即购买').tap()
  await expect(page.getByText('请选择尺码')).toBeVisible()
  await button(sheet, 'M').tap()
  await sheet.locator('.van-stepper__plus').tap()
  await sheet.locator('.van-stepper__plus').tap()
  await tapTwice(button(sheet, '立即购买'))
  await expect(page).toHaveURL(/shopOrderCreate/)
  expect(JSON.parse(new URL(page.url()).searchParams.get('products')!)).toEqual([{ skuId: '10010401', quantity: 3 }])

  const stepper = top.getByRole('group', { name: '星穹旅团 主题T恤的数量' })
  await expect(top.getByText('实付：¥274.72')).toBeVisible()
  await stepper.getByRole('spinbutton').fill('21')
  await expect(page.getByText('库存不足，仅剩20件')).toBeVisible()
  await expect(stepper.getByRole('spinbutton')).toHaveValue('3')
  await expect(button(top, '立即支付')).toBeEnabled()

  await page.goBack()
  await expect(button(top, /已选\s*曜石黑,M/)).toBeVisible()
})
