import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { whenOnline } from './network'

const PAUSE = 2000
const LONGEST_PAUSE = 30_000

/** A component whose code comes when it is first drawn. A line that fails then only delays it. */
export const lazy = <Kind extends Component>(loader: AsyncComponentLoader<Kind>) => defineAsyncComponent<Kind>({
  loader,
  onError(_error, retry, _fail, attempts) {
    void whenOnline(LONGEST_PAUSE).then(() => setTimeout(retry, Math.min(PAUSE * attempts, LONGEST_PAUSE)))
  },
})
