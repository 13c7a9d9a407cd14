import { watchEffect } from 'vue'
import { container } from './container'
import { topPage } from './pages'

/** The system's own line at the top is read over the page's header: white over a dark one. */
export function followStatusBar() {
  const colour = document.querySelector('meta[name="theme-color"]')
  watchEffect(() => {
    const light = topPage()?.window.lightStatusBar ?? false
    colour?.setAttribute('content', light ? '#242424' : '#ffffff')
    container.setStatusBarText?.(light ? 'white' : 'black')
  })
}
