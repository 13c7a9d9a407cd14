/*
 * Holds the official notices that are the same for every gamer, with a separate record of their
 * readers. The texts are built once, when the area is created, from the clock and the coupon
 * offers.
 */
import type { Notice } from '../../src/api/inbox'
import { DAY } from '../clock'
import { formatDateTime } from '../dates'
import { defineArea } from '../world/area'
import { createLinks, type Links } from '../world/community/links'
import { picture } from '../world/random'
import { html } from '../world/texts'

/**
 * Leaves out `isNotify`, since these objects are shared and reading differs per gamer; `readers`
 * keeps that apart.
 */
type OfficialNotice = Omit<Notice, 'isNotify'>

declare module '../world/area' {
  interface Areas {
    /** `all` is in the order of the list. `readers`: notice id -> gamers. */
    officialNotices: { all: OfficialNotice[]; readers: Links }
  }
}

export default defineArea('officialNotices', ({ clock, coupons }) => {
  // Counted back from the sandbox clock, so the notices keep their age whenever it starts.
  const daysAgo = (days: number) => formatDateTime(clock.now() - days * DAY)
  // The third notice links to this offer by id and name. At least one claimable offer must exist
  // by now, or building that text throws.
  const gift = [...coupons.offers.values()].find(({ isClaimable }) => isClaimable)!
  // Nothing sorts these: the ages run 9, 1 and 4 days, and the last notice has no date.
  const all: OfficialNotice[] = [
    {
      noticeId: '1',
      noticeTagName: '公告',
      title: '社区公约更新',
      isTop: true,
      createDt: daysAgo(9),
      content: html(`
        为了让大家聊得更舒服,我们更新了社区公约:新增对剧透内容的说明。发布剧透前,请在标题中注明。
        感谢每一位认真发帖的玩家。`),
    },
    {
      noticeId: '2',
      noticeTagName: '活动',
      title: '周末组队活动',
      faceImg: picture('scene', 311, 728, 408),
      createDt: daysAgo(1),
      content: html(`
        本周六、周日20:00至22:00,完成三局组队即可获得限定头像框。
        - 需与至少一位好友同队
        - 奖励将在次周一发放至消息中心`),
    },
    {
      noticeId: '3',
      noticeTagName: '资讯',
      title: '周年庆本周五开始：签到七天送限定头像框，还有陪练优惠券和社区红包等你来拿',
      faceImg: picture('scene', 312, 728, 408),
      createDt: daysAgo(4),
      content: html(`
        <img src="/res/${picture('scene', 312, 728, 408)}" alt="">
        感谢你陪我们走过这一年。周年庆期间，每天都有新的惊喜。
        ## 怎么参加
        - 领取<a href="/pages/coupon/receiveCoupon?couponGrantId=${gift.id}">${gift.name}</a>
        - 在<a href="/pagesMy/coupon">我的卡券包</a>查看周年庆优惠券
        - 到<a href="/pages/post/post">首页</a>发布动态，分享你的年度时刻
        - 在浏览器中打开<a href="browser://example.com/anniversary">周年庆官网</a>
        详情请见<a href="https://example.com/anniversary/rules">活动规则</a>。`),
    },
    {
      noticeId: '4',
      noticeTagName: '维护',
      title: '每周例行维护时间',
      content: html('每周四02:00至04:00例行维护，期间无法下单，进行中的订单不受影响。'),
    },
  ]
  return { all, readers: createLinks() }
})
