import type { InProgressOrderCounts } from '@/api/c2cOrder'
import type { GamerBaseInfo } from '@/api/myInfo'
import { link } from '@/utils/navigation/link'

/** A link of the personal centre. `icon` names a packaged picture; `to` is an address, or what a tap does instead. */
export interface Entry {
  caption: string
  icon: string
  to: string | (() => unknown)
  badge?: number
}

type Role = Pick<GamerBaseInfo, 'isSign' | 'gamerType' | 'acceptStatus'>

const ORDERS = '订单'
const SERVICE = '服务'
const MAX_BADGE = 99
const acceptOrderSet = link('/pagesMy/acceptOrderSet/acceptOrderSet')

/** Orders in progress, bought and accepted. Unknown if one of the counts is. */
export function orderBadge(counts: Partial<Record<keyof InProgressOrderCounts, number | string>> = {}) {
  const { c2cOrderNum, srvOrderNum, c2cOrderAcceptOrderNum, srvOrderAcceptOrderNum } = counts
  const all = [c2cOrderNum, srvOrderNum, c2cOrderAcceptOrderNum, srvOrderAcceptOrderNum].map(Number)
  return Math.min(all.reduce((sum, count) => sum + count) || 0, MAX_BADGE)
}

export function mainEntries({ isSign, gamerType }: Role, orderNum: number, isMarketReviewAccount: boolean): Entry[] {
  return [
    { caption: '钱包', icon: 'mine_icon_01', to: link('/pagesWallet/myWallet') },
    { caption: '任务', icon: 'mine_icon_18', to: link('/pagesMy/myTask') },
    { caption: ORDERS, icon: 'mine_icon_16', to: link('/pagesStdsrvOrder/index'), badge: orderNum },
    !isMarketReviewAccount && { caption: '优惠券', icon: 'mine_icon_03', to: link('/pagesMy/coupon') },
    gamerType !== 'GL' && {
      caption: SERVICE,
      icon: 'mine_icon_19',
      to: isSign ? acceptOrderSet : link('/pagesMy/myApplyService'),
    },
  ].filter(entry => entry !== false)
}

/** The order-taking strip of an individual gamer with a contract: where it leads, and the entry that it points at. */
export function acceptStrip({ isSign, gamerType, acceptStatus }: Role) {
  if (!isSign || gamerType === 'GL') return undefined
  if (acceptStatus === 'IN_PROGRESS') return { to: link('/pagesStdsrvOrder/index', { tab: 'provider' }), under: ORDERS }
  return { to: acceptOrderSet, under: acceptStatus ? SERVICE : undefined }
}
