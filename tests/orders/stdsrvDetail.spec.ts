import { MATCH_DELAY } from '../../sandbox/market/stdsrv/rules'
import { expect, test } from '../fixtures'
import { addPicture, button, dialogWith } from '../steps'

const BUYER = '20007'
const SELLER = '20002'

test('open detail pages follow the other side, and the gamer hands in a late proof', async ({
  phone: buyer,
  secondUser,
  sandbox,
}) => {
  const { clock, gamers, stdsrv } = sandbox.world
  const { imGroupId, order } = stdsrv.order(BUYER, { productId: '4101', skuId: '410101' })
  clock.advance(MATCH_DELAY)
  await buyer.loginAs(gamers.get(BUYER)!.nickName)
  const gamer = await secondUser('夜航船')
  await buyer.open(`/pagesStdsrvOrder/user/detail?orderId=${order!.orderId}`)
  await gamer.open(`/pagesStdsrvOrder/srv/detail?orderId=${order!.orderId}`)
  await expect(button(buyer.top, '更多')).toBeVisible()
  await expect(button(gamer.top, '开始服务')).toBeVisible()

  stdsrv.start(imGroupId, SELLER)
  await expect(buyer.top.getByRole('heading', { name: '服务中' })).toBeVisible()
  await expect(button(buyer.top, '更多')).toBeHidden()

  stdsrv.finish(imGroupId, BUYER)
  await button(gamer.top, '上传服务凭证').tap()
  const form = dialogWith(gamer.top, '上传凭证')
  await form.getByRole('textbox').fill('三局都赢了')
  await addPicture(form)
  await button(form, '提交').tap()
  await button(gamer.top, '查看完成凭证').tap()
  await expect(dialogWith(gamer.top, 'vazUZE-夜航船')).toContainText('三局都赢了')
  await expect(button(buyer.top, '查看完成凭证')).toBeVisible()
})
