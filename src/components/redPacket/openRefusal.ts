import { topPage } from '@shell/pages'
import type { RedPacketDetail } from '@/api/redPacket'
import { router } from '@/utils/navigation/routerUtil'

/** Why a red packet can't be opened yet, and what the user can do about it. */
export interface OpenRefusal {
  title?: string
  msg: string
  confirmText: string
  confirm: () => void
}

/** `code` is the server's; undefined for those that only have a message. */
export function refusalOf(code = '', { groupId, groupName = '' }: RedPacketDetail): OpenRefusal | undefined {
  if (code.includes('gamerNotRealNameAuthed'))
    return {
      title: '实名认证',
      msg: '您还未实名，实名认证后通过后再进行下一步操作',
      confirmText: '去实名',
      confirm: () => router.navigateTo('/pagesMy/setting/realNameAuth'),
    }
  if (code.includes('IND_ALIPAY_FIRST'))
    return {
      msg: '领取红包需要绑定支付宝，绑定后领取红包将自动到账至您的支付宝账户',
      confirmText: '立即绑定',
      confirm: () => router.goUserInfoPage(topPage()?.url),
    }
  if (code.includes('NOT_GROUP_MEMBER'))
    return {
      msg: `该红包仅限“${groupName}”群员领取，是否加入该群?`,
      confirmText: '申请加入',
      confirm: () => router.navigateToWithParams('/pagesGroup/apply', { groupId }),
    }
  return undefined
}
