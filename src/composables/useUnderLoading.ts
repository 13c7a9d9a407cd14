import { onScopeDispose } from 'vue'
import { holdLoading } from '@shell/dialogs'

const silence = new Promise<never>(() => {})

/**
 * Work under the loading overlay, one at a time. It belongs to the component that asked for it:
 * when that is gone the signal ends the work, the overlay closes, and nobody hears of the outcome.
 */
export function useUnderLoading() {
  const control = new AbortController()
  let release: (() => void) | undefined
  function end() {
    release?.()
    release = undefined
  }
  onScopeDispose(() => {
    control.abort()
    end()
  })

  async function underLoading<T>(title: string, work: (signal: AbortSignal) => Promise<T>): Promise<T> {
    if (release) return silence
    release = holdLoading({ title, mask: true })
    try {
      return await work(control.signal)
    } finally {
      if (control.signal.aborted) await silence
      end()
    }
  }
  return Object.assign(underLoading, { isBusy: () => !!release })
}
