import { onScopeDispose } from 'vue'
import { view } from './viewUtil'

const silence = new Promise<never>(() => {})

/**
 * Work under the loading overlay, one at a time. It belongs to the component that asked for it:
 * when that is gone the signal ends the work, the overlay closes, and nobody hears of the outcome.
 */
export function useUnderLoading() {
  const control = new AbortController()
  let busy = false
  onScopeDispose(() => {
    control.abort()
    if (busy) view.hideLoading()
  })

  return async function underLoading<T>(title: string, work: (signal: AbortSignal) => Promise<T>): Promise<T> {
    if (busy) return silence
    busy = true
    view.showLoading(title)
    try {
      return await work(control.signal)
    } finally {
      if (control.signal.aborted) await silence
      busy = false
      view.hideLoading()
    }
  }
}
