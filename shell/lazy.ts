import { defineAsyncComponent, h, type AsyncComponentLoader, type Component } from 'vue'
import { whenOnline } from './network'

const PAUSE = 2000
const LONGEST_PAUSE = 30_000

/** A component whose code comes when it is first drawn. A line that fails then only delays it. Until then there is nothing, or `loadingComponent`. */
export const lazy = <Kind extends Component>(loader: AsyncComponentLoader<Kind>, loadingComponent?: Component) =>
  defineAsyncComponent<Kind>({
    loader,
    loadingComponent,
    delay: 0,
    onError(_error, retry, _fail, attempts) {
      void whenOnline(LONGEST_PAUSE).then(() => setTimeout(retry, Math.min(PAUSE * attempts, LONGEST_PAUSE)))
    },
  })

const Loading = () => h('div', { class: 'page-loading', role: 'status', 'aria-label': '加载中' })

/** The same for what fills a page: who waits for it sees that it comes. */
export const lazyPane = <Kind extends Component>(loader: AsyncComponentLoader<Kind>) => lazy(loader, Loading)
