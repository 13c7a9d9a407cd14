import { watchEffect } from 'vue'
import { container } from './container'
import { preview } from './dialogs'
import { topPage } from './pages'

/** Keeps the status bar's colour and the document title in sync with the top page. */
export function syncWindowChrome(appName: string) {
  const colour = document.querySelector('meta[name="theme-color"]')
  if (container.statusBarHeight)
    document.documentElement.style.setProperty('--status-bar', `${container.statusBarHeight}px`)
  watchEffect(() => {
    const page = topPage()
    const light = preview.show || (page?.lightStatusBar ?? page?.window.lightStatusBar)
    colour?.setAttribute('content', light ? '#242424' : '#ffffff')
    container.setStatusBarText?.(light ? 'white' : 'black')
    document.title = page?.title && page.title !== appName ? `${page.title} - ${appName}` : appName
  })
}
