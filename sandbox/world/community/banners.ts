import type { BannerPlacement, BannerRecord, QuickLink } from '../../../src/api/banner'
import type { AdInfo } from '../../../src/api/post'
import { picture } from '../random'

const topic = (title: string) => `/pagesPost/topicDetail?topic=${encodeURIComponent(title)}`

const lines: Record<BannerPlacement, { size: [width: number, height: number]; links: string[] }> = {
  首页顶部广告: { size: [468, 332], links: ['/pages/task/task', '/pagesNews/activity', '/pagesMvMember/memberIndex'] },
  推荐页Banner: { size: [1372, 540], links: ['/pagesNews/activityDetail?id=801', topic('每日截图'), '/pagesTabbar/service/service', '/pagesShop/shop'] },
  话题页Banner: { size: [1324, 640], links: [topic('装修大赛'), topic('周末开黑'), topic('游戏音乐'), '/pagesNews/activityDetail?id=803'] },
  服务页Banner: { size: [1372, 424], links: ['/activity/coupon/index', '/pagesService/serve/promise'] },
  C2C首页顶部Banner: { size: [1372, 424], links: ['/activity/coupon/index', '/pagesGamer/gamers'] },
  C2C首页中部Banner: { size: [1372, 240], links: ['/pagesPost/gamerPostPage'] },
  游戏Banner: { size: [1372, 424], links: ['/pagesNews/activity', '/pagesShop/shop'] },
  任务页Banner: { size: [1372, 424], links: ['/pagesTask/bylaws', '/pagesMvMember/memberIndex'] },
}

export const banners = new Map<string, BannerRecord[]>(Object.entries(lines).map(([placement, { size, links }], p) => [
  placement, links.map((linkUrl, i) => ({ id: String(601 + p * 10 + i), path: picture('banner', p * 10 + i, ...size), linkUrl })),
]))

const quick = (title: string, linkUrl: string, more: Partial<QuickLink> = {}): Omit<QuickLink, 'pathImg'> => ({ title, linkUrl, ...more })

export const quickLinks: QuickLink[] = [
  quick('陪练', '/pagesTabbar/serviceC2C/index'),
  quick('服务', '/pagesTabbar/service/service'),
  quick('任务', '/pages/task/task', { isHot: true }),
  quick('活动', '/pagesNews/activity'),
  quick('商城', '/pagesShop/shop'),
  quick('直播', '', { isLock: true, iconColor: '#8E9BFF' }),
  quick('赛事', '/pagesTournaments/index'),
  quick('vez广场', '/pagesPost/gamerPostPage'),
  quick('会员', '/pagesMvMember/memberIndex'),
  quick('每周游戏', '/pagesNews/newsOfWeek'),
  quick('圈子', '/pagesHome/discoverCommu?active=disc'),
  quick('找vez', '/pagesGamer/gamers'),
].map((entry, i) => ({ ...entry, pathImg: picture('icon', i, 176, 176) }))

export const ads: AdInfo[] = [
  { adId: '901', img: picture('banner', 201, 1200, 900), linkUrl: '/pagesShop/shop' },
  { adId: '902', img: picture('banner', 202, 1200, 1500), linkUrl: '/pagesNews/activityDetail?id=802' },
  { adId: '903', img: picture('banner', 203, 1600, 900), linkUrl: '/pagesTabbar/serviceC2C/index' },
  { adId: '904', img: picture('banner', 204, 1000, 1000), linkUrl: '/pagesMvMember/memberIndex' },
]
