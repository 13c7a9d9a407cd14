import { watchEffect } from 'vue'
import { container } from './container'
import { topPage } from './pages'

/** What the phone shows around the page on top: white status-bar text over a dark header, its title in the browser's history. */
export function followTopPage(appName: string) {
  const colour = document.querySelector('meta[name="theme-color"]')
  if (container.statusBarHeight)
    document.documentElement.style.setProperty('--status-bar', `${container.statusBarHeight}px`)
  watchEffect(() => {
    const page = topPage()
    const light = page?.lightStatusBar ?? page?.window.lightStatusBar ?? false
    colour?.setAttribute('content', light ? '#242424' : '#ffffff')
    container.setStatusBarText?.(light ? 'white' : 'black')
    document.title = page?.title && page.title !== appName ? `${page.title} - ${appName}` : appName
  })
}
