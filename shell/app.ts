import { createApp, type App } from 'vue'
import { readUrl } from './address'
import { followWithBrowser, pagesBeforeReload } from './browserHistory'
import { container } from './container'
import { prepareDialogs } from './dialogs'
import { admitted, become, inTurn, makePage, pageNotFound, setForeground } from './pages'
import PhoneShell from './PhoneShell.vue'
import { followTopPage } from './topPageFace'

/** The app as the phone sees it: launched, shown, hidden. */
export interface LaunchOptions {
  path: string
  query: Record<string, string>
}

export interface AppHandlers {
  /** Once, before anything is shown. */
  onLaunch(options: LaunchOptions): void
  /** Every time the app comes to the front, the first time right after the launch. */
  onShow(options: LaunchOptions): void
  onHide(): void
}

/** Where this run began: the path without a leading slash, and its query. */
export const launchOptions: LaunchOptions = (() => {
  const { path, query } = readUrl(location.pathname + location.search)
  return { path: path.slice(1), query }
})()

let behindAddress = location.pathname === '/' && location.search.includes('redirect=') ? location.search.slice(1) : ''

/** The text with which another app opened this one ("redirect=..."). In a browser it may stand behind the bare address. */
export const launchArguments = {
  get text() {
    return container.launchArguments || behindAddress
  },
  clear() {
    container.launchArguments = ''
    behindAddress = ''
  },
}

/** Where the user came from, as far as the browser tells. */
export const referrer = document.referrer

/** Makes the app's object, so that it can be furnished before it is mounted. */
export const createShell = () => createApp(PhoneShell)

/** Launches the app: its handlers first, then the page that was on top before a reload, else the one the address names. */
export async function mountShell(app: App, handlers: AppHandlers) {
  followWithBrowser()
  followTopPage(document.title)
  app.mount('#app')
  const show = () => {
    setForeground(true)
    handlers.onShow(launchOptions)
  }
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') return show()
    setForeground(false)
    handlers.onHide()
  })
  const opened = inTurn(async () => {
    const before = pagesBeforeReload()
    const url = before.at(-1)?.url ?? (launchArguments.text ? '/' : location.pathname + location.search)
    const target = admitted(url)
    const first = target === url ? (before.at(-1) ?? makePage(url)) : makePage(target)
    if (first) await become([...before.slice(0, -1), first])
    else pageNotFound(target)
  })
  handlers.onLaunch(launchOptions)
  show()
  await opened
  // What a first tap may need comes while nobody waits for it.
  const idle = globalThis.requestIdleCallback ?? setTimeout
  idle(prepareDialogs)
  if (matchMedia('(any-pointer: fine)').matches)
    idle(() =>
      import('./mouse')
        .then(({ touchByMouse }) => touchByMouse())
        .catch(() => {
          /* the wheel and clicks work */
        }),
    )
}

/** The splash covers a cold start until the app closes it; a reload goes without. */
export function closeSplash() {
  container.closeSplash?.()
  document.documentElement.classList.add('started')
  try {
    sessionStorage.setItem('started', '1')
  } catch {
    /* then the next start has its splash again */
  }
}

export function setBadge(count: number) {
  if (container.setBadge) container.setBadge(count)
  else void navigator.setAppBadge?.(count).catch(() => {})
}

/** Ends the running app; a browser can only leave the page empty. */
export function exitApp() {
  if (container.exit) return container.exit()
  window.close()
  location.replace('about:blank')
}

export function restartApp() {
  if (container.restart) container.restart()
  else location.assign('/')
}
