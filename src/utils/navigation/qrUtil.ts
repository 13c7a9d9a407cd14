import { plugin } from '@shell/container'
import * as pages from '@shell/pages'
import { config } from '@/config'
import { tabUrls } from '@/config/constants'
import { link } from './link'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { router } from './routerUtil'
import { view } from '@/utils/ui/viewUtil'

const begins = (text: string, start: string) => text.toLowerCase().startsWith(start)
const open = (url: string, alone: boolean) => void pages[alone ? 'reLaunch' : 'navigateTo']({ url })

/** Opens the target of a scanned code. `marker` is an app path that may appear anywhere in the text. */
export function openScanned(text: string, marker?: string) {
  const marked = marker ? text.split(marker)[1] : undefined
  if (marker && marked) return router.navigateTo(marker + marked)
  if (URL.canParse(text) && new URL(text).origin === new URL(config.h5url).origin) {
    const path = text.slice(new URL(text).origin.length) || '/'
    return open(path, begins(path, tabUrls.home))
  }
  if (begins(text, 'http') || text.includes(config.articleHost))
    return open(link('/pagesUtil/webView/index', { url: text }), false)
  if (text.startsWith('/')) return open(text, begins(text, tabUrls.game))
  void view.showToast(`未识别的二维码格式${text}`)
}

export function scanQrCode(marker?: string) {
  checkPermission('camera', () => {
    const scanner = plugin('scanner')
    if (!scanner) return void view.showToast('当前设备不支持扫码')
    scanner
      .scan()
      .then(text => openScanned(text, marker))
      .catch((error: unknown) => console.warn('scan:', error))
  })
}
