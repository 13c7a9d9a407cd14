import { expect, test } from '../login/fixtures'
import { gate } from '../steps'

const SELLER = '20002'
const C2C_PAGE = `/pagesService/serviceC2C/detail?id=${SELLER}`
const PRODUCT_PAGE = '/pagesService/serve/stdsrvDetail?id=4101'
const SKILL_PAGE = '/pagesService/serve/serveDetail?id=6101'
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
  const { until, release } = gate()
  sandbox.faults.add({ path: `/stdsrv/acceptOrder/${SELLER}/acceptOrderStatus`, until })
  await loginAs('阿柚')
  await open(standardPage(SELLER))
  const withCoupon = top.getByRole('listitem').filter({ has: page.getByAltText('券后价') })
  const name = await withCoupon.first().getByRole('heading').innerText()
  await withCoupon.first().tap()
  await top.getByRole('heading', { name: '星域竞技场冲榜' }).tap({ force: true }) // a spinner covers it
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
  loginByCode,
}) => {
  const order = () => top.getByRole('button', { name: '下单' }).first().tap()
  await open(standardPage('20014'))
  await order()
  await loginByCode()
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

  await open(SKILL_PAGE)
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

test('a product page survives a response without data, and its status bar follows the picture', async ({
  page,
  top,
  open,
  tap,
  sandbox,
}) => {
  const statusBar = page.locator('meta[name="theme-color"]')
  sandbox.faults.add({ path: 'getSrvProductInfo', body: { code: 'succ' }, times: 1 })
  await open(PRODUCT_PAGE)
  await expect(top.getByText('加载失败')).toBeVisible()
  await expect(statusBar).toHaveAttribute('content', '#ffffff')

  await tap('点击重试')
  await expect(top.getByText('服务规格')).toBeVisible()
  await expect(statusBar).toHaveAttribute('content', '#242424')
  await top.locator('.scroller').evaluate(scroller => scroller.scrollTo(0, 11))
  await expect(statusBar).toHaveAttribute('content', '#ffffff')
})

test('going back while a product loads takes the loading indicator along', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  sandbox.faults.add({ path: 'getSrvProductInfo', until: new Promise(() => {}) })
  await loginAs('阿柚')
  await open(standardPage(SELLER))
  await top.getByRole('button', { name: '下单' }).first().tap()
  const indicator = page.locator('.van-toast--loading')
  await expect(indicator).toBeVisible()
  await page.goBack()
  await expect(indicator).toBeHidden()
})

test("a skill service's summary travels to the page of all reviews", async ({ top, open }) => {
  await open(SKILL_PAGE)
  const count = await top.getByText(/共\d+条评价/).innerText()
  const [average, total] = count.match(/[\d.]+/g)!
  await top.getByRole('button', { name: '查看全部评价' }).tap()
  await expect(top.locator('header', { hasText: '综合评分' })).toContainText(`${average}共${total}条评价`)
  await expect(top.getByRole('article').nth(2)).toBeVisible()
})

test('lists and totals that the server sends as null count as empty', async ({ top, open, sandbox }) => {
  const nulls = {
    '/info': { data: { gamerId: SELLER, skus: null, gamerTags: null, backgroundImgs: null } },
    '/getSrvOrderComments': { data: null, total: null },
    '/gamerSkuList': { data: { recommends: null, skus: null, games: null } },
    '/lastComment': { data: null },
    '/getSrvProductInfo': { data: { skuList: null, tagList: null, carouselImgs: null } },
  }
  for (const [path, body] of Object.entries(nulls)) sandbox.faults.add({ path, body: { code: 'succ', ...body } })

  for (const [address, text] of [
    [standardPage(SELLER), /暂未上架服务.*\(0\).*静候佳音/],
    [C2C_PAGE, /暂无相关推荐服务\s*用户评价\s*暂无评价\s*打赏/],
    [PRODUCT_PAGE, /共0类/],
  ] as const) {
    await open(address)
    await expect(top).toContainText(text)
  }
})
