import type { Page } from '@playwright/test'
import { stepLink } from '../../src/utils/navigation/stepLink'

declare global {
  interface Window {
    pendingRequests: Set<object>
  }
}

/** A page once nothing is loading any more. */
export interface Screen {
  /** Where the visit ended: a page may lead on, or to the login. */
  route: string
  /** Everything written, also what only a screen reader says. */
  text: string
  /** What was still missing when the time ran out. */
  missing: string
  /** Texts and controls that reach beyond the screen. */
  cutOff: string[]
}

/** Some pages open only by an address that the app built in this tab, so the same code builds it, and its notes move. */
const notes: Record<string, string> = {}
const storage = {
  getItem: (key: string) => notes[key] ?? null,
  setItem: (key: string, value: string) => (notes[key] = value),
}
export function addressOf(...page: Parameters<typeof stepLink>) {
  Object.assign(globalThis, { sessionStorage: storage })
  return stepLink(...page)
}

/**
 * Opens page after page in one running app, as a phone does that hands it an address: much cheaper than a start for
 * each.
 */
export async function visitorOn(page: Page) {
  await page.addInitScript(() => {
    if (window !== parent) return
    window.phoneContainer = {}
    window.pendingRequests = new Set()
    const { fetch } = window
    window.fetch = (...request) => {
      const pending = {}
      window.pendingRequests.add(pending)
      // A moment later, its response has been read and rendered.
      return fetch(...request).finally(() => setTimeout(() => window.pendingRequests.delete(pending)))
    }
  })
  return (address: string): Promise<Screen> =>
    page.evaluate(
      async ({ address, notes }) => {
        const topFrame = () => document.querySelector<HTMLElement>('.frame.top:not(.page-leave-active)')
        const isVisible = (element: Element) => element.checkVisibility({ visibilityProperty: true })
        const before = topFrame()?.dataset.id
        Object.assign(sessionStorage, notes)
        window.phoneContainer!.launchArguments = `redirect=${encodeURIComponent(address)}`
        document.dispatchEvent(new Event('visibilitychange'))

        function whatIsMissing() {
          const frame = topFrame()
          if (!frame || frame.dataset.id === before) return 'the page'
          if (window.pendingRequests.size) return 'a response'
          if (!frame.innerText.trim() && !frame.querySelector('img, iframe, video, input')) return 'any content'
          const signs = ['.page-loading', '.loading-ring', '.van-loading', '.skeletonbg', '.post-ske', '.waterfall-ske']
          return signs.find(sign =>
            [...document.querySelectorAll(`.top ${sign}, #phone > :not(.frame) ${sign}`)].some(isVisible),
          )
        }
        const end = Date.now() + 10_000
        for (let calm = 0; calm < 3 && Date.now() < end; calm = whatIsMissing() ? 0 : calm + 1)
          await new Promise(done => setTimeout(done, 20))

        const frame = topFrame()!
        const scroller = frame.querySelector('.scroller')!
        const width = document.documentElement.clientWidth
        const isOutside = ({ left, right }: DOMRect) => left < -1 || right > width + 1
        /** Rows that scroll sideways, and pictures cut to their frame, end within the screen. */
        const isInRow = ({ parentElement: parent }: Element): boolean =>
          !!parent &&
          parent !== scroller &&
          ((getComputedStyle(parent).overflowX !== 'visible' && !isOutside(parent.getBoundingClientRect())) ||
            isInRow(parent))
        const holdsText = ({ childNodes }: Element) =>
          [...childNodes].some(node => node.nodeType === 3 && node.nodeValue!.trim())
        return {
          route: `/${frame.dataset.page}`,
          text: [
            document.getElementById('phone')!.innerText,
            ...[...frame.querySelectorAll('[aria-label], [alt], [placeholder], input, textarea')].flatMap(element => [
              ...['aria-label', 'alt', 'placeholder'].map(name => element.getAttribute(name) ?? ''),
              (element as Partial<HTMLInputElement>).value ?? '',
            ]),
          ].join('\n'),
          missing: whatIsMissing() ?? '',
          cutOff: [...scroller.querySelectorAll('*')]
            .filter(element => (holdsText(element) || element.matches('button, input')) && isVisible(element))
            .filter(element => isOutside(element.getBoundingClientRect()) && !isInRow(element))
            .map(element => `${element.className} "${element.textContent?.trim()}"`),
        }
      },
      { address, notes },
    )
}
