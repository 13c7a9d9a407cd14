import { markRaw, reactive } from 'vue'
import { topPage } from '@shell/pages'
import { tabUrls } from '@/config/constants'
import { bus } from '@/utils/bus'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The queue has new messages. */
    listenStoreGlobalBarrage: () => void
  }
}

/** A message that crosses the screen; a tap opens its `networkUrl`. */
export interface BarrageMessage {
  networkUrl?: string
  [more: string]: unknown
}

const queue: BarrageMessage[] = []
export const barrageQueue = {
  add: (messages: BarrageMessage[]) => {
    queue.push(...messages)
  },
  pop: () => queue.shift(),
}

const LANE_TIME = 8500
const tabPages = [...Object.values(tabUrls), '/pages/task/task']
const detailPages = [
  '/pagesGamer/gamer',
  '/pagesPost/postDetail',
  '/pagesTask/detail',
  '/pagesGame/detail',
  '/pagesGame/evaluate/index',
  '/pagesService/serve/serveDetail',
  '/pagesMy/myPost',
]
const beginsWith = (path: string, starts: string[]) => starts.some(start => path.startsWith(start))

/** The two lanes on the screen. */
export const barrageLanes = reactive<(BarrageMessage | null)[]>([null, null])

/** Takes messages into free lanes while its page is on top. */
export class GlobalBarrageView {
  readonly #listen = () => this.acceptMsg()
  constructor(readonly pagePath: string) {
    // Pages keep their driver in reactive state, whose wrapper can't reach private parts.
    markRaw(this)
    bus.on('listenStoreGlobalBarrage', this.#listen)
  }

  #isOnTop() {
    const path = `/${topPage()?.route ?? ''}`
    return this.pagePath === 'tabbar' ? beginsWith(path, tabPages) : path === this.pagePath.split('?')[0]
  }
  acceptMsg() {
    for (const lane of barrageLanes.keys()) this.#fill(lane)
  }
  #fill(lane: number) {
    if (barrageLanes[lane] || !this.#isOnTop()) return
    const message = barrageQueue.pop()
    if (!message) return
    barrageLanes[lane] = message
    setTimeout(() => {
      barrageLanes[lane] = null
      this.#fill(lane)
    }, LANE_TIME)
  }
  /** The tab pages' driver stays. */
  close() {
    if (this.pagePath === 'tabbar') return
    bus.off('listenStoreGlobalBarrage', this.#listen)
    barrageLanes.fill(null)
  }
}

let shared: GlobalBarrageView | undefined

/** The driver for a page: one for all tab pages, a new one for a detail page, none elsewhere. */
export function $barrage(pagePath?: string): GlobalBarrageView | undefined {
  if (!pagePath) return undefined
  if (beginsWith(pagePath, tabPages)) return (shared ??= new GlobalBarrageView('tabbar'))
  return beginsWith(pagePath, detailPages) ? new GlobalBarrageView(pagePath) : undefined
}
