import { referrer } from '@shell/app'
import type { Freeze, PageViewRecord } from '@/api/visit'
import { config } from '@/config'
import { getDeviceInfo } from '@/utils/platform/deviceInfo'
import { http } from './http'
import { router } from '@/utils/navigation/routerUtil'
import { emptySecrets } from './secrets'
import { session } from '@/utils/session/session'
import { NO_USER, userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'

/** `lineBreak` is inserted where a narrow dialog should wrap. */
export const frozenText = ({ blacklistReason, expireDt }: Freeze, lineBreak = '') =>
  expireDt
    ? `该账号因“${blacklistReason}”被冻结,请于${expireDt}后重新登录`
    : `该账号因“${blacklistReason}”被永久${lineBreak}冻结，如有疑问请搜索“Veltorix”公众号联系客服处理`

let frozenNotice = false

function showFrozenDialog(freeze: Freeze) {
  if (frozenNotice) return
  frozenNotice = true
  const { generation } = session
  view.showDialog({
    content: frozenText(freeze),
    confirmText: '我已知晓',
    success: () => {
      frozenNotice = false
      if (session.generation !== generation) return // somebody else has logged in, in another tab
      session.clearTicket()
      router.goHome()
    },
  })
}

export async function newPv(record: PageViewRecord) {
  try {
    const referer = referrer.replace(/\?(.*)/, (_, query: string) => `?${emptySecrets(query)}`)
    const { data } = await http.post(
      '/visit/newPv',
      { ...record, tenantId: config.tenantId, referer },
      { showToast: false },
    )
    if (data?.isFrozen) showFrozenDialog(data)
  } catch (error) {
    console.warn('page view:', error)
  }
}

export async function externalNewPv(pagePath: string, pageQuery: string | null = null, recordType = 'P') {
  const { deviceId, containerType, clientType, clientInfo, appVersion, channelSource } = await getDeviceInfo()
  const { userId } = userStorage
  await newPv({
    gamerId: userId === NO_USER ? null : userId,
    clientUuid: deviceId,
    pagePath,
    pageQuery: pageQuery && emptySecrets(pageQuery),
    recordType,
    containerType,
    clientType,
    clientInfo,
    appVersion,
    channelSource,
  })
}
