export const TOP = '.frame.top:not(.page-leave-active)'
const TAPS = 9
const PRESS = 60 // ms that the finger stays down

const button = name => top => top.getByRole('button', { name, exact: true }).last()
const entry = caption => top => top.locator('.mine-entry', { hasText: caption }).first()
const tab = name => top => top.getByRole('tab', { name })
const first = selector => top => top.locator(selector).first()

const SELLER = '/pagesService/serviceC2C/detail?id=20002'
const MINE = '/pages/mine/mine'
const ORDERS = '/pagesStdsrvOrder/index'
const MESSAGES = '/pages/message/message'
const WALLET = '/pagesWallet/myWallet'

/** The pages whose opening is timed: the address to start from, and what to tap there. The last tap opens the page. */
export const visits = {
  'the companions tab': ['/', button('陪练')],
  'the services tab': ['/', button('服务')],
  'a product': ['/pagesTabbar/service/service', first('.product-card')],
  'a companion': ['/pagesTabbar/serviceC2C/index', first('.gamer-card')],
  "a companion's reviews": [SELLER, button('查看全部')],
  'a skill service': ['/pagesService/serve/serves', first('.skill-card')],
  'a chat': [SELLER, button('聊一聊')],
  'the message page': [
    '/',
    button('服务'),
    top => top.filter({ has: top.page().locator('.product-card') }).getByRole('button', { name: /消息$/ }),
  ],
  'a post': ['/', first('[data-post-id]:visible')],
  'the post editor': ['/', button('发布'), button('发布动态')],
  'the question editor': ['/', button('发布'), button('我要提问')],
  'a topic': ['/pagesHome/topicPage', top => top.getByText('周末开黑').first()],
  'the square': ['/', button('vez广场')],
  'my orders': [MINE, entry('订单')],
  'a C2C order': [ORDERS, first('.order-list-card:visible img')],
  'a standard order': [ORDERS, tab('平台派单'), first('.order-list-card:visible img')],
  'a service group': [ORDERS, tab('平台派单'), top => top.getByRole('button', { name: '进入服务群' }).nth(1)],
  'the wallet': [MINE, entry('钱包')],
  'the recharge page': [WALLET, button('充值')],
  'the bill': [WALLET, button('V币余额')],
  'my coupons': [MINE, entry('优惠券')],
  'the profile editor': [MINE, entry('编辑资料')],
  'my follows': [MINE, entry('关注')],
  'my content': [MINE, entry('互动内容')],
  'the contract page': [MINE, top => top.getByText('立即解锁')],
  'buying a skill service': ['/pagesService/serve/serveDetail?id=6101', button('下单')],
  "a game's reviews": ['/pagesGame/detail?gameId=1001', top => top.getByRole('button', { name: /更多/ }).first()],
  "a gamer's profile": ['/pagesGamer/gamers', first('.rank-gamer')],
  'a level table': ['/pagesGamer/gamerLevel', first('.game-row-main')],
  'my visitors': [MESSAGES, top => top.getByText('我的访客')],
  'comments on my posts': [MESSAGES, top => top.getByText('评论回复')],
  'the system notifications': [MESSAGES, top => top.getByText('系统通知')],
  'the settings': [MINE, entry('系统设置')],
  'account security': ['/pagesMy/setting/setting', button('账号安全')],
  'the task hall': ['/', button('任务')],
  'a quest': ['/pages/task/task', first('.quest-card')],
  'my quests': [MINE, entry('任务')],
  "a game's shop": ['/', button('商城')],
  'a product of the shop': ['/pagesShop/shop?gameId=1001', first('.product-item')],
  'my shop orders': ['/pagesShop/shop?gameId=1001', button('订单')],
  'the member programme': ['/', button('会员')],
  'the search': ['/', top => top.getByText('搜索...')],
  'a news item': ['/pagesNews/dailyEnjoy?gameId=1003', first('.new-item')],
}

/** The same for a seller's pages. */
export const sellerVisits = {
  "the seller's desk": [MINE, entry('服务')],
}

const inTabBar = name => top => top.locator('.tabbar').getByRole('button', { name })

/** The same for the tabs, which are left by the home tab. */
export const tabVisits = {
  'the game tab': ['/', top => top.locator('.tabbar button').nth(1)],
  'the message tab': ['/', inTabBar('消息')],
  'the personal centre': ['/', inTabBar('我的')],
}
export const toHomeTab = page => inTabBar('首页')(page.locator(TOP)).tap()

/**
 * Taps, and returns the ms from lifting the finger to the first painted frame that shows the next page, or its
 * skeleton. A page that still waits beside the screen for its slide doesn't count. With `content`, a selector, the
 * frame must show that too.
 */
export async function timeTap({ page, tools }, target, content = '.scroller > :not(.page-loading, .scroll-end)') {
  await target.tap({ trial: true }) // scrolls to it, and waits until it takes taps
  const { x, y, width, height } = await target.boundingBox()
  const timing = await page.evaluateHandle(
    ([top, content]) => {
      const before = document.querySelector(top)
      const isShown = () => {
        const frame = document.querySelector(top)
        if (frame === before || !frame?.querySelector(content)?.checkVisibility({ visibilityProperty: true }))
          return false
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
    },
    [TOP, content],
  )
  await tools.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + width / 2, y: y + height / 2 }],
  })
  await page.waitForTimeout(PRESS)
  await tools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  const time = await timing.evaluate(({ time }) => time)
  await timing.dispose()
  return time
}

/** Opens a page and goes back, again and again: the ms of each opening but the first, which loads the code. */
export async function reopen(phone, [from, ...taps], { content, leave = page => page.goBack() } = {}) {
  const { page, address } = phone
  await page.goto(address + from)
  await page.waitForTimeout(1500) // let the remaining startup work finish
  const top = page.locator(TOP)
  const times = []
  for (let i = 0; i <= TAPS; i++) {
    for (const find of taps.slice(0, -1)) await find(top).tap()
    times.push(await timeTap(phone, taps.at(-1)(top), content))
    await page.waitForTimeout(i ? 600 : 1500)
    await leave(page)
    await page.waitForTimeout(600)
  }
  return times.slice(1)
}
