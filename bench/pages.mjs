import { inMinimalPages } from './minimalPage.mjs'

/** @typedef {import('./lab.mjs').Phone} Phone */
/** @typedef {import('@playwright/test').Locator} Locator */
/** @typedef {(top: Locator) => Locator} Find */

const SLIDE = 400 // ms until a page has come or gone, and its first requests are answered
const TOP = '.frame.top:not(.page-leave-active)'

/** @type {(name: string) => Find} */
const button = name => top => top.getByRole('button', { name, exact: true }).last()
/** @type {(caption: string) => Find} */
const entry = caption => top => top.locator('.mine-entry', { hasText: caption }).first()
/** @type {(name: string) => Find} */
const tab = name => top => top.getByRole('tab', { name })
/** @type {(selector: string) => Find} */
const first = selector => top => top.locator(selector).first()
/** @type {(text: string) => Find} */
const text = text => top => top.getByText(text).first()
/** @type {(name: string) => Find} */
const inTabBar = name => top => top.locator('.tabbar').getByRole('button', { name })

const SELLER = '/pagesService/serviceC2C/detail?id=20002'
const MINE = '/pages/mine/mine'
const ORDERS = '/pagesStdsrvOrder/index'
const MESSAGES = '/pages/message/message'
const WALLET = '/pagesWallet/myWallet'
const SHOP = '/pagesShop/shop?gameId=1001'

/**
 * The limit, in times of a minimal page, the address to start from, and what to tap there. The last tap opens the page
 * that is timed.
 * @type {Record<string, [limit: number, from: string, ...taps: Find[]]>}
 */
export const mainPages = {
  'a post': [12, '/', first('[data-post-id]:visible')],
  'the post editor': [18, '/', button('发布'), button('发布动态')],
  'the message tab': [12, '/', inTabBar('消息')],
  'the personal centre': [13, '/', inTabBar('我的')],
  'a companion': [11, '/pagesTabbar/serviceC2C/index', first('.gamer-card')],
  'a chat': [16, SELLER, button('聊一聊')],
  'my orders': [13, MINE, entry('订单')],
  'a C2C order': [8.5, ORDERS, first('.order-list-card:visible img')],
  'the wallet': [14, MINE, entry('钱包')],
  "a gamer's profile": [15, '/pagesGamer/gamers', first('.rank-gamer')],
  'a quest': [10, '/pages/task/task', first('.quest-card')],
  "a game's shop": [15, '/', button('商城')],
}

/** @type {typeof mainPages} */
export const otherPages = {
  'the game tab': [15, '/', top => top.locator('.tabbar button').nth(1)],
  'the companions tab': [25, '/', button('陪练')],
  'the services tab': [18, '/', button('服务')],
  'a product': [15, '/pagesTabbar/service/service', first('.product-card')],
  "a companion's reviews": [15, SELLER, button('查看全部')],
  'a skill service': [11, '/pagesService/serve/serves', first('.skill-card')],
  'the message page': [
    18,
    '/',
    button('服务'),
    top => top.filter({ has: top.page().locator('.product-card') }).getByRole('button', { name: /消息$/ }),
  ],
  'the question editor': [19, '/', button('发布'), button('我要提问')],
  'a topic': [15, '/pagesHome/topicPage', text('周末开黑')],
  'the square': [15, '/', button('vez广场')],
  'a standard order': [10, ORDERS, tab('平台派单'), first('.order-list-card:visible img')],
  'a service group': [15, ORDERS, tab('平台派单'), top => top.getByRole('button', { name: '进入服务群' }).nth(1)],
  'the recharge page': [15, WALLET, button('充值')],
  'the bill': [14, WALLET, button('V币余额')],
  'my coupons': [15, MINE, entry('优惠券')],
  'the profile editor': [12, MINE, entry('编辑资料')],
  'my follows': [14, MINE, entry('关注')],
  'my content': [15, MINE, entry('互动内容')],
  'the contract page': [16, MINE, text('立即解锁')],
  'buying a skill service': [14, '/pagesService/serve/serveDetail?id=6101', button('下单')],
  "a game's reviews": [15, '/pagesGame/detail?gameId=1001', top => top.getByRole('button', { name: /更多/ }).first()],
  'a level table': [11, '/pagesGamer/gamerLevel', first('.game-row-main')],
  'my visitors': [14, MESSAGES, text('我的访客')],
  'comments on my posts': [11, MESSAGES, text('评论回复')],
  'the system notifications': [15, MESSAGES, text('系统通知')],
  'the settings': [10, MINE, entry('系统设置')],
  'account security': [15, '/pagesMy/setting/setting', button('账号安全')],
  'the task hall': [15, '/', button('任务')],
  'my quests': [15, MINE, entry('任务')],
  'a product of the shop': [15, SHOP, first('.product-item')],
  'my shop orders': [15, SHOP, button('订单')],
  'the member programme': [15, '/', button('会员')],
  'the search': [15, '/', text('搜索...')],
  'a news item': [15, '/pagesNews/dailyEnjoy?gameId=1003', first('.new-item')],
}

/** Those that only a seller has. @type {typeof mainPages} */
export const sellerPages = { "the seller's desk": [15, MINE, entry('服务')] }

/**
 * Taps, and waits for the first painted frame that shows the next page or its skeleton. A page that still waits beside
 * the screen for its slide doesn't count.
 * @param {Phone} phone @param {Locator} target
 */
async function openPage({ page }, target) {
  const opening = await page.evaluateHandle(selector => {
    const before = document.querySelector(selector)
    const isShown = () => {
      const frame = document.querySelector(selector)
      const content = frame?.querySelector('.scroller > :not(.page-loading, .scroll-end)')
      if (frame === before || !content?.checkVisibility({ visibilityProperty: true })) return false
      return frame.getAnimations().length > 0 || frame.getBoundingClientRect().left < innerWidth
    }
    const lifted = new Promise(done => addEventListener('pointerup', done, { capture: true, once: true }))
    const shown = lifted.then(async () => {
      console.timeStamp('start')
      do await new Promise(requestAnimationFrame)
      while (!isShown())
      // The highest priority runs after the paint, but ahead of responses that have arrived meanwhile.
      return scheduler.postTask(() => console.timeStamp('end'), { priority: 'user-blocking' })
    })
    return { shown }
  }, TOP)
  await target.tap()
  await opening.evaluate(({ shown }) => shown)
}

/** Opens a page and leaves it, again and again: the processor time until it appears, in times of a minimal page. */
export const reopening = (/** @type {string} */ from, /** @type {Find[]} */ ...taps) =>
  async function (/** @type {Phone} */ phone) {
    const { page, top } = phone
    await phone.open(from)
    await page.waitForTimeout(1000) // let the remaining startup work finish
    return inMinimalPages(phone, async () => {
      for (const find of taps.slice(0, -1)) await find(top).tap()
      await openPage(phone, taps.at(-1)(top))
      await page.waitForTimeout(SLIDE)
      const home = inTabBar('首页')(top)
      if (from === '/' && (await home.isVisible())) await home.tap()
      else await page.goBack()
      await page.waitForTimeout(SLIDE)
    })
  }
