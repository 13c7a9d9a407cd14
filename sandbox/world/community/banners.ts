import type { BannerPlacement, BannerRecord, QuickLink } from '../../../src/api/banner'
import type { AdInfo } from '../../../src/api/post'
import type { GamerExcellent } from '../../../src/api/ranking'
import { ensure } from '../../market/catalogue/texts'
import { picture } from '../random'

const topic = (title: string) => `/pagesPost/topicDetail?topic=${encodeURIComponent(title)}`

/** What a banner's picture says. */
const words = {
  fun: 0,
  team: 1,
  member: 2,
  highlight: 3,
  newcomers: 4,
  event: 5,
  together: 6,
  goods: 7,
  coupons: 8,
  guarantee: 9,
  sellers: 10,
  levels: 11,
  titles: 12,
  butlers: 13,
  skills: 14,
}
let drawn = 0
const banner = (says: keyof typeof words, width: number, height: number) =>
  picture('banner', drawn++ * Object.keys(words).length + words[says], width, height)

interface Place {
  size: [width: number, height: number]
  /** Cut-out art in place of a full picture. */
  isCutOut?: boolean
  links: [says: keyof typeof words, linkUrl: string, seenBy?: 'sellers'][]
}

const lines: Record<BannerPlacement, Place> = {
  首页顶部广告: {
    size: [468, 332],
    isCutOut: true,
    links: [
      ['fun', '/pages/task/task'],
      ['event', '/pagesNews/activity'],
      ['member', '/pagesMvMember/memberIndex'],
    ],
  },
  推荐页Banner: {
    size: [1372, 540],
    links: [
      ['event', '/pagesNews/activityDetail?id=801'],
      ['highlight', topic('每日截图')],
      ['together', '/pagesTabbar/service/service'],
      ['goods', '/pagesShop/shop?gameId=1001'],
    ],
  },
  话题页Banner: {
    size: [1324, 640],
    links: [
      ['highlight', topic('每日截图')],
      ['team', topic('周末开黑')],
      ['newcomers', topic('新手求助')],
      ['fun', topic('今日份快乐')],
    ],
  },
  服务页Banner: {
    size: [1404, 544],
    links: [
      ['skills', '/pagesMy/service/index', 'sellers'],
      ['guarantee', `/pagesService/serve/promise?url=${encodeURIComponent(ensure.ensureImg)}`],
      ['coupons', '/pages/coupon/receiveCoupon?couponGrantId=600017'],
      ['butlers', '/pagesOrder/butlers'],
    ],
  },
  C2C首页顶部Banner: {
    size: [1404, 520],
    links: [
      ['coupons', '/activity/coupon/index?batchId=1'],
      ['sellers', '/pagesGamer/gamers'],
    ],
  },
  C2C首页中部Banner: {
    size: [686, 568],
    links: [
      ['team', '/pagesService/serve/serves'],
      ['together', '/pagesPost/gamerPostPage'],
    ],
  },
  游戏Banner: {
    size: [1372, 424],
    links: [
      ['event', '/pagesNews/activity'],
      ['goods', '/pagesShop/shop?gameId=1001'],
      ['team', '/act/friends'],
    ],
  },
  任务页Banner: {
    size: [1372, 580],
    links: [
      ['fun', '/pagesTask/detail?taskId=4006'],
      ['member', '/pagesMvMember/memberIndex'],
    ],
  },
}

const banners = new Map(
  Object.entries(lines).map(([placement, { size, isCutOut, links }], p) => [
    placement,
    links.map(([says, linkUrl, seenBy], i) => {
      const path = isCutOut ? picture('sticker', i, ...size) : banner(says, ...size)
      const record: BannerRecord = { id: String(601 + p * 10 + i), path, linkUrl }
      return { record, seenBy }
    }),
  ]),
)

export const bannersFor = (placement: string, isSeller: boolean) =>
  (banners.get(placement) ?? []).filter(({ seenBy }) => !seenBy || isSeller).map(({ record }) => record)

const quick = (title: string, linkUrl: string, more: Partial<QuickLink> = {}): Omit<QuickLink, 'pathImg'> => ({
  title,
  linkUrl,
  ...more,
})

export const quickLinks: QuickLink[] = [
  quick('陪练', '/pagesTabbar/serviceC2C/index'),
  quick('服务', '/pagesTabbar/service/service'),
  quick('任务', '/pages/task/task', { isHot: true }),
  quick('活动', '/pagesNews/activity'),
  quick('商城', '/pagesShop/shop?gameId=1001'),
  quick('直播', '', { isLock: true, iconColor: '#8E9BFF' }),
  quick('赛事', '/pagesTournaments/index'),
  quick('vez广场', '/pagesPost/gamerPostPage'),
  quick('会员', '/pagesMvMember/memberIndex'),
  quick('每周游戏', '/pagesNews/newsOfWeek'),
  quick('圈子', '/pagesHome/discoverCommu?active=disc'),
  quick('找vez', '/pagesGamer/gamers'),
  quick('vez等级', '/pagesGamer/gamerLevel'),
  quick('游戏管家', '/pagesIm/message/checkCustomer?gameId=1001'),
].map((entry, i) => ({ ...entry, pathImg: picture('icon', i, 176, 176) }))

export const ads: AdInfo[] = [
  { adId: '901', img: banner('goods', 1200, 900), linkUrl: '/pagesShop/shop?gameId=1001' },
  { adId: '902', img: banner('event', 1200, 1500), linkUrl: '/pagesNews/activityDetail?id=802' },
  { adId: '903', img: banner('newcomers', 1600, 900), linkUrl: '/pagesTabbar/serviceC2C/index' },
  { adId: '904', img: banner('member', 1000, 1000), linkUrl: '/pagesMvMember/memberIndex' },
]

/** Above the leaderboards. */
export const gamerExcellents: GamerExcellent[] = [
  { faceImg: banner('levels', 1372, 480), link: '/pagesGamer/gamerLevel' },
  { faceImg: banner('titles', 1372, 480), link: '/pagesGamer/gamerTitle?titleId=7005&gamerId=20004' },
  { faceImg: banner('sellers', 1372, 480), link: '/pagesGamer/gamerLevel?gamerId=20002' },
]
