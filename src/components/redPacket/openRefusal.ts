import { topPage } from '@shell/pages'
import type { RedPacketDetail } from '@/api/redPacket'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { hasCodePart } from '@/utils/network/readError'

/** Why a red packet can't be opened yet, and what the user can do about it. */
export interface OpenRefusal {
  title?: string
  msg: string
  confirmText: string
  confirm: () => void
}

/** Undefined for those that only have a message. */
export function refusalOf(error: unknown, { groupId, groupName = '' }: RedPacketDetail): OpenRefusal | undefined {
  if (hasCodePart(error, 'gamerNotRealNameAuthed'))
    return {
      title: '实名认证',
      msg: '您还未实名，实名认证后通过后再进行下一步操作',
      confirmText: '去实名',
      confirm: () => router.navigateTo('/pagesMy/setting/realNameAuth'),
    }
  if (hasCodePart(error, 'IND_ALIPAY_FIRST'))
    return {
      msg: '领取红包需要绑定支付宝，绑定后领取红包将自动到账至您的支付宝账户',
      confirmText: '立即绑定',
      confirm: () => router.goUserInfoPage(topPage()?.url),
    }
  if (hasCodePart(error, 'NOT_GROUP_MEMBER'))
    return {
      msg: `该红包仅限“${groupName}”群员领取，是否加入该群?`,
      confirmText: '申请加入',
      confirm: () => router.navigateTo(link('/pagesGroup/apply', { groupId })),
    }
  return undefined
}
