import { inject, onBeforeMount, onScopeDispose, type Component, type InjectionKey } from 'vue'

/** One open page, and what its components do with it. */

export interface WindowOptions {
  title?: string
  /** One of the tab pages, which stay alive and stand alone at the bottom of the stack. */
  tab?: boolean
  /** The shell draws a bar with the title. Otherwise the page draws its own. */
  bar?: { background?: string; color?: string }
  /** Pulling the page down starts its refresh, under the shell's circle. */
  pullDown?: boolean
  /** "resize": the page ends above the keyboard. */
  keyboard?: 'resize' | 'pan'
  /** A transparent window over the page below. */
  over?: 'bottom' | 'fade'
  /** White status-bar text over a dark header. */
  lightStatusBar?: boolean
  background?: string
}

export interface Hooks {
  show: () => void
  hide: () => void
  ready: () => void
  unload: () => void
  pullDownRefresh: () => void
  reachBottom: () => void
  pageScroll: (top: number) => void
  /** True: the page keeps the press to itself. */
  backPress: () => boolean | void
}
export type HookName = keyof Hooks

export interface Page {
  readonly id: string
  /** Without a leading slash: "pages/post/post". */
  readonly route: string
  /** The address it was opened with, unchanged but for a folder that it left out. */
  readonly url: string
  /** Each value decoded once. */
  readonly query: Record<string, string>
  readonly window: WindowOptions
  title: string
  /** Overrides the window's option, for a header that changes as the page scrolls. */
  lightStatusBar?: boolean
  /** "waiting": not built yet, below the top page after a reload. */
  state: 'waiting' | 'loading' | 'ready' | 'failed'
  view?: Component
  mounted: boolean
  refreshing: boolean
  scroller?: HTMLElement
  readonly hooks: { [Name in HookName]: Hooks[Name][] }
  /** Open popups of the page, the top one last. A back press closes them first. */
  readonly layers: (() => void)[]
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that this component stands on. */
export function usePage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage works inside a page only')
  return page
}

const hook =
  <Name extends HookName>(name: Name) =>
  (handler: Hooks[Name], page = usePage()) => {
    const handlers = page.hooks[name] as Hooks[Name][]
    handlers.push(handler)
    onScopeDispose(() => {
      handlers.splice(handlers.indexOf(handler), 1)
    })
  }

/** Before the first drawing, with the query. */
export const onLoad = (handler: (query: Record<string, string>) => void) => {
  const { query } = usePage()
  onBeforeMount(() => handler(query))
}
export const onReady = hook('ready')
/** First opening, coming back to the page, return of the app to the foreground. */
export const onShow = hook('show')
export const onHide = hook('hide')
/** The page has left the stack. */
export const onUnload = hook('unload')
export const onBackPress = hook('backPress')
export const onPullDownRefresh = hook('pullDownRefresh')
export const onReachBottom = hook('reachBottom')
export const onPageScroll = hook('pageScroll')

/** An open popup of a page: a back press closes it before anything else. Answers how to take it off again. */
export function addLayer(page: Page, close: () => void): () => void {
  page.layers.push(close)
  return () => {
    const at = page.layers.indexOf(close)
    if (at >= 0) page.layers.splice(at, 1)
  }
}
