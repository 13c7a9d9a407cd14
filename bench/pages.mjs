import { median } from './median.mjs'

/** @typedef {import('./lab.mjs').Phone} Phone */
/** @typedef {import('@playwright/test').Locator} Locator */
/** @typedef {(top: Locator) => Locator} Find */

const SLOWDOWN = 4
const TAPS = 3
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
 * The address to start from, and what to tap there. The last tap opens the page that is timed.
 * @type {Record<string, [from: string, ...taps: Find[]]>}
 */
export const mainPages = {
  'a post': ['/', first('[data-post-id]:visible')],
  'the post editor': ['/', button('发布'), button('发布动态')],
  'the message tab': ['/', inTabBar('消息')],
  'the personal centre': ['/', inTabBar('我的')],
  'a companion': ['/pagesTabbar/serviceC2C/index', first('.gamer-card')],
  'a chat': [SELLER, button('聊一聊')],
  'my orders': [MINE, entry('订单')],
  'a C2C order': [ORDERS, first('.order-list-card:visible img')],
  'the wallet': [MINE, entry('钱包')],
  "a gamer's profile": ['/pagesGamer/gamers', first('.rank-gamer')],
  'a quest': ['/pages/task/task', first('.quest-card')],
  "a game's shop": ['/', button('商城')],
}

/** @type {typeof mainPages} */
export const otherPages = {
  'the game tab': ['/', top => top.locator('.tabbar button').nth(1)],
  'the companions tab': ['/', button('陪练')],
  'the services tab': ['/', button('服务')],
  'a product': ['/pagesTabbar/service/service', first('.product-card')],
  "a companion's reviews": [SELLER, button('查看全部')],
  'a skill service': ['/pagesService/serve/serves', first('.skill-card')],
  'the message page': [
    '/',
    button('服务'),
    top => top.filter({ has: top.page().locator('.product-card') }).getByRole('button', { name: /消息$/ }),
  ],
  'the question editor': ['/', button('发布'), button('我要提问')],
  'a topic': ['/pagesHome/topicPage', text('周末开黑')],
  'the square': ['/', button('vez广场')],
  'a standard order': [ORDERS, tab('平台派单'), first('.order-list-card:visible img')],
  'a service group': [ORDERS, tab('平台派单'), top => top.getByRole('button', { name: '进入服务群' }).nth(1)],
  'the recharge page': [WALLET, button('充值')],
  'the bill': [WALLET, button('V币余额')],
  'my coupons': [MINE, entry('优惠券')],
  'the profile editor': [MINE, entry('编辑资料')],
  'my follows': [MINE, entry('关注')],
  'my content': [MINE, entry('互动内容')],
  'the contract page': [MINE, text('立即解锁')],
  'buying a skill service': ['/pagesService/serve/serveDetail?id=6101', button('下单')],
  "a game's reviews": ['/pagesGame/detail?gameId=1001', top => top.getByRole('button', { name: /更多/ }).first()],
  'a level table': ['/pagesGamer/gamerLevel', first('.game-row-main')],
  'my visitors': [MESSAGES, text('我的访客')],
  'comments on my posts': [MESSAGES, text('评论回复')],
  'the system notifications': [MESSAGES, text('系统通知')],
  'the settings': [MINE, entry('系统设置')],
  'account security': ['/pagesMy/setting/setting', button('账号安全')],
  'the task hall': ['/', button('任务')],
  'my quests': [MINE, entry('任务')],
  'a product of the shop': [SHOP, first('.product-item')],
  'my shop orders': [SHOP, button('订单')],
  'the member programme': ['/', button('会员')],
  'the search': ['/', text('搜索...')],
  'a news item': ['/pagesNews/dailyEnjoy?gameId=1003', first('.new-item')],
}

/** Those that only a seller has. @type {typeof mainPages} */
export const sellerPages = { "the seller's desk": [MINE, entry('服务')] }

/**
 * Taps, and returns the ms from lifting the finger to the first painted frame that shows the next page or its skeleton.
 * A page that still waits beside the screen for its slide doesn't count.
 * @param {Phone} phone @param {Locator} target
 */
async function timeTap({ page, tools, slowDown }, target) {
  await target.tap({ trial: true }) // scrolls to it, and waits until it takes taps
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
  await slowDown(SLOWDOWN)
  const timing = await page.evaluateHandle(selector => {
    const before = document.querySelector(selector)
    const isShown = () => {
      const frame = document.querySelector(selector)
      const content = frame?.querySelector('.scroller > :not(.page-loading, .scroll-end)')
      if (frame === before || !content?.checkVisibility({ visibilityProperty: true })) return false
      return frame.getAnimations().length > 0 || frame.getBoundingClientRect().left < innerWidth
    }
    const lifted = new Promise(done => addEventListener('pointerup', done, { capture: true, once: true }))
    const time = lifted.then(async ({ timeStamp }) => {
      do await new Promise(requestAnimationFrame)
      while (!isShown())
      // The highest priority runs after the paint, but ahead of responses that have arrived meanwhile.
      return scheduler.postTask(() => performance.now() - timeStamp, { priority: 'user-blocking' })
    })
    return { time }
  }, TOP)
  const finger = { x: x + width / 2, y: y + height / 2 }
  await tools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [finger] })
  await page.waitForTimeout(60)
  await tools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  const time = await timing.evaluate(({ time }) => time)
  await slowDown(1)
  return time
}

/** Opens a page and leaves it, again and again: the ms that it takes to appear once its code is loaded. */
export const reopening = (/** @type {(typeof mainPages)[string]} */ [from, ...taps]) =>
  async function (/** @type {Phone} */ phone) {
    const { page, top } = phone
    await phone.open(from)
    await page.waitForTimeout(1000) // let the remaining startup work finish
    const times = []
    for (let tap = 0; tap <= TAPS; tap++) {
      for (const find of taps.slice(0, -1)) await find(top).tap()
      times.push(await timeTap(phone, taps.at(-1)(top)))
      await page.waitForTimeout(tap ? SLIDE : 1000)
      const home = inTabBar('首页')(top)
      if (from === '/' && (await home.isVisible())) await home.tap()
      else await page.goBack()
      await page.waitForTimeout(SLIDE)
    }
    return median(times.slice(1))
  }
