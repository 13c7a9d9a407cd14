import { inject, onScopeDispose } from 'vue'
import { pageKey, whenOnTop } from '@shell/pages'

interface Options {
  /** How often to check at most, the first time included. */
  tries: number
  /** Milliseconds from one response to the next check. */
  interval?: number
}

/** Repeats a check until it has a result. Pauses while the page is covered or the app is in the background. */
export function usePoll({ tries, interval = 1000 }: Options) {
  const page = inject(pageKey, undefined)
  /** Identifies the current run, and resolves it as stopped. */
  let current: (() => void) | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let disposed = false

  function stop() {
    clearTimeout(timer)
    current?.()
    current = undefined
  }
  onScopeDispose(() => {
    disposed = true
    current = undefined
    stop()
  })

  /**
   * Resolves to the first value of `check` that is not undefined, to "timeout" after the last try, or to "stopped" after
   * `stop` or a newer `start`. Rejects if `check` does. Never settles once the component is gone.
   * `check` is told which try it is, from 1.
   */
  function start<const Result>(check: (count: number) => Promise<Result | undefined>) {
    stop()
    return new Promise<Result | 'timeout' | 'stopped'>((resolve, reject) => {
      if (disposed) return
      const run = (current = () => resolve('stopped'))

      async function attempt(count: number) {
        if (current !== run) return
        try {
          const result = await check(count)
          if (current !== run) return
          if (result !== undefined) resolve(result)
          else if (count >= tries) resolve('timeout')
          else timer = setTimeout(() => whenOnTop(page, () => void attempt(count + 1)), interval)
        } catch (error) {
          if (current === run) reject(error)
        }
      }
      void attempt(1)
    })
  }

  return { start, stop }
}
