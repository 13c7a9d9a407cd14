import { chatAddress } from '../../bench/chatMeasures.mjs'
import { expect, test, type Phone } from '../fixtures'
import { button, tapTwice } from '../steps'

const BUYER = '20007'
const SELLER = '20002'

const bannerOn = ({ page }: Phone) => page.getByRole('region', { name: '订单通知' })

test('a seller answers orders from the banner, wherever they are, and the buyer is told', async ({
  phone: buyer,
  secondUser,
  sandbox,
}) => {
  const { c2c, catalogue, clock, gamers, ledger, stdsrv } = sandbox.world
  await buyer.loginAs(gamers.get(BUYER)!.nickName)
  const seller = await secondUser('夜航船')
  const banner = bannerOn(seller)
  const buyerBanner = bannerOn(buyer)

  // A loaded chat shows that the connection for pushes is up.
  for (const side of [buyer, seller]) {
    await side.open(chatAddress('C2CZAVADIZA20003'))
    await expect(side.top.locator('.top-line')).not.toHaveText('加载中...')
  }
  await button(seller.top, '首页').tap()
  await expect(seller.page).toHaveURL('/pages/post/post')

  ledger.deposit(BUYER, 500_00, { type: '充值', summary: '充值' })
  const record = catalogue.sellers.get(SELLER)!
  const sku = Object.assign(record.skus[0]!, { customDiscountRate: 100 })
  const order = () => c2c.create(BUYER, { skuId: sku.skuId, skuVersion: sku.skuVersion, choice: '', payAmount: 50_00 })

  await seller.page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      this.addEventListener('ended', () => (document.body.dataset.played = this.src))
      this.playbackRate = 8 // nobody listens
      return play.call(this)
    }
    // A tap that was meant for the page must not answer an order that comes just then.
    new MutationObserver(() => {
      const answer = document.querySelector('[aria-label="订单通知"] footer button')
      if (answer) document.body.dataset.firstTaps ??= getComputedStyle(answer).pointerEvents
    }).observe(document.body, { childList: true, subtree: true })
  })

  await test.step('a rejection gives the coins back', async () => {
    const coins = ledger.coins(BUYER)
    order()
    await expect(banner).toBeVisible()
    await expect(seller.page.locator('body')).toHaveAttribute('data-first-taps', 'none')
    await expect(seller.page.locator('body')).toHaveAttribute('data-played', /tip\.mp3/, { timeout: 15_000 })
    await button(banner, '拒绝接单').tap()
    await expect(buyerBanner).toContainText('已取消')
    await expect(banner).toBeHidden()
    expect(ledger.coins(BUYER)).toBe(coins)
  })

  await test.step('an outdated contract is signed first, and the banner waits', async () => {
    record.contract = 'NEED_RESIGN'
    const accepted = order()
    const accept = button(banner, /^接单\(09:\d\d\)$/)
    await accept.tap()
    await seller.page.getByRole('button', { name: '开始签约' }).tap()
    await expect(seller.top).toHaveAttribute('data-page', 'pagesContract/index')

    record.contract = 'SIGNED'
    await expect(seller.page.getByRole('dialog')).toHaveCount(0)
    await tapTwice(accept)
    await button(buyerBanner.filter({ hasText: '进行中' }), '去查看').tap()
    await expect(buyer.page).toHaveURL(new RegExp(`C2C.*${SELLER}`))
    await expect(seller.page).toHaveURL(new RegExp(`C2C.*${BUYER}`))
    await expect(banner).toBeHidden()
    c2c.refundByStaff(accepted)
  })

  await test.step('a dispatched order takes the place of the open chat', async () => {
    const { imGroupId } = stdsrv.order(BUYER, { productId: '4101', skuId: '410101' })
    clock.advance(2000)
    await expect(buyerBanner).toContainText('已为你匹配到vez')
    await button(banner, '进群').tap()
    await expect(seller.page).toHaveURL(new RegExp(imGroupId))
    await expect(banner).toBeHidden()
    await seller.page.goBack()
    await expect(seller.top).toHaveAttribute('data-page', 'pagesContract/index')
  })
})
