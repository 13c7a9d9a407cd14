import { stack, tabs, topPage } from '@shell/pages'

/** Which pages are open: according to the stack, the browser's history and the screen. */
export function navigationState() {
  const here = history.state as { at: number; pages: [id: string, url: string][] }
  const entries = window.navigation.entries().map(({ url }) => url!.slice(location.origin.length))
  const first = window.navigation.currentEntry!.index - here.at
  const frame = document.elementFromPoint(200, 600)?.closest<HTMLElement>('.frame')
  return {
    stack: stack.map(({ url }) => url),
    held: here.pages.map(([, url]) => url),
    entries: entries.slice(first, first + here.at + 1),
    address: location.pathname + location.search,
    top: topPage()!.id,
    loading: topPage()!.state === 'loading',
    screen: frame?.dataset.id,
    frames: document.querySelectorAll('.frame').length,
    built: new Set([...tabs, ...stack].filter(({ state }) => state !== 'waiting')).size,
  }
}
