import { expect, FIRST, test } from '../login/fixtures'

const SELLER = '20002'
const C2C_PAGE = `/pagesService/serviceC2C/detail?id=${SELLER}`
const standardPage = (gamerId: string) => `/pagesService/serve/stdsrvQvpDetail?id=${gamerId}`

test("a buyer hears a seller's voice, reads reviews by tag and takes a SKU into the chat", async ({
  page,
  top,
  open,
  loginAs,
  tap,
}) => {
  await loginAs('阿柚')
  await open(C2C_PAGE)
  await tap('播放语音')
  await expect(top.getByRole('button', { name: '停止' })).toBeVisible()

  await tap('查看全部')
  const tag = top.getByRole('button', { name: /^声音好听/ })
  await tag.tap()
  const reviews = top.getByRole('article')
  await expect(reviews).toHaveCount(Number((await tag.innerText()).replace(/\D/g, '')))
  await expect(reviews.filter({ hasNotText: '声音好听' })).toHaveCount(0)
  await tap('返回')

  const preview = page.waitForRequest(/\/c2c\/sku\/[^/]+\/preview/)
  await top.getByRole('button', { name: '星穹旅团-轻松一局' }).tap()
  const skuId = (await preview).url().split('/').at(-2)
  await top.getByRole('dialog').getByRole('button', { name: '聊一聊' }).tap()
  await expect(page).toHaveURL(new RegExp(`conversationID=C2C\\w+${SELLER}&isC2C=1&skuId=${skuId}$`))
})

test('the first of two tapped SKUs is shown, and goes into the consultation with its coupon', async ({
  page,
  top,
  open,
  loginAs,
  tap,
  sandbox,
}) => {
  let release = () => {}
  const until = new Promise<void>(resolve => (release = resolve))
  sandbox.faults.add({ path: `/stdsrv/acceptOrder/${SELLER}/acceptOrderStatus`, until })
  await loginAs('阿柚')
  await open(standardPage(SELLER))
  const withCoupon = top.getByRole('listitem').filter({ has: page.getByAltText('券后价') })
  const name = await withCoupon.first().getByRole('heading').innerText()
  await withCoupon.first().tap()
  await top.getByRole('heading', { name: '星域竞技场冲榜' }).tap()
  release()

  await expect(top.getByRole('dialog').getByRole('heading', { level: 1 })).toHaveText(name)
  await tap('聊一聊')
  const { productId } = [...sandbox.world.catalogue.products.values()].find(product => product.name === name)!
  await expect(page).toHaveURL(new RegExp(`conversationID=GROUP\\w+_stdsrv_\\d+&skuId=${productId}\\d+&couponId=\\d+$`))
})

test('a guest logs in and comes back to a seller who is offline, and reminds them', async ({
  page,
  top,
  open,
  tap,
  loginBy,
  requestCode,
  typeCode,
}) => {
  const order = () => top.getByRole('button', { name: '下单' }).first().tap()
  await open(standardPage('20014'))
  await order()
  await loginBy('手机号码登录')
  await requestCode(FIRST)
  await typeCode()
  await expect(page).toHaveURL(standardPage('20014'))

  await order()
  await tap('发送提醒')
  await expect(top.getByText('TA当前不在线')).toBeHidden()
})

test("a seller's own pages offer no way to follow or order", async ({ page, top, open, loginAs }) => {
  await loginAs('夜航船')
  await open(C2C_PAGE)
  await top.getByRole('button', { name: '下单' }).first().tap()
  await expect(page.getByText('暂时无法给自己下单')).toBeVisible()
  await expect(top.getByRole('button', { name: /关注|聊一聊/ })).toHaveCount(0)

  await open('/pagesService/serve/serveDetail?id=6101')
  await expect(top.getByText('接单时间')).toBeVisible()
  await expect(top.getByRole('button', { name: '下单' })).toHaveCount(0)
})

test('a product that was taken down leaves nothing of the previous one in the popup', async ({
  top,
  open,
  loginAs,
  tap,
  sandbox,
}) => {
  await loginAs('阿柚')
  await open(standardPage(SELLER))
  const popup = top.getByRole('dialog')
  const orders = top.getByRole('button', { name: '下单' })
  await orders.nth(1).tap()
  await expect(popup.getByText('服务规格')).toBeVisible()
  await tap('关闭')

  sandbox.world.catalogue.products.get('4101')!.isTakenDown = true
  await orders.first().tap()
  await expect(popup.getByText('该服务已下架')).toBeVisible()
  await expect(popup.getByText(/服务规格|聊一聊/)).toHaveCount(0)
})
