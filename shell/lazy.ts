import { defineAsyncComponent, h, type AsyncComponentLoader, type Component } from 'vue'
import { whenOnline } from './network'

const RETRY_DELAY = 2000
const MAX_RETRY_DELAY = 30_000

/** An async component that retries a failed import. Until it has loaded, it renders nothing or `loadingComponent`. */
export const lazy = <Kind extends Component>(loader: AsyncComponentLoader<Kind>, loadingComponent?: Component) =>
  defineAsyncComponent<Kind>({
    loader,
    loadingComponent,
    delay: 0,
    onError(_error, retry, _fail, attempts) {
      void whenOnline(MAX_RETRY_DELAY).then(() => setTimeout(retry, Math.min(RETRY_DELAY * attempts, MAX_RETRY_DELAY)))
    },
  })

/** Offline the code can't come, and a spinner alone would say nothing. It goes on by itself when the network is back. */
const Loading = () =>
  navigator.onLine
    ? h('div', { class: 'page-loading', role: 'status', 'aria-label': '加载中' })
    : h('div', { class: 'page-failed', role: 'status' }, '网络异常，连接后将自动加载')

/** `lazy` with a loading indicator, for components that fill a page. */
export const lazyPane = <Kind extends Component>(loader: AsyncComponentLoader<Kind>) => lazy(loader, Loading)
