import { onScopeDispose } from 'vue'
import { isOnTop, onHide, usePage } from '@shell/pages'

const INTERVAL = 10_000

/** Repeats `step` while the page is on top. The pause begins when a step has ended; `step` must not reject. */
export function useHeartbeat(step: () => Promise<void>) {
  const page = usePage()
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Identifies the current run, so that a late step of a stopped one schedules nothing. */
  let run: object | undefined

  function stop() {
    clearTimeout(timer)
    run = undefined
  }

  /** Does nothing while it is running. */
  function start({ immediate = true } = {}) {
    if (run || !isOnTop(page)) return
    const current = (run = {})
    const schedule = () => {
      if (run === current) timer = setTimeout(beat, INTERVAL)
    }
    const beat = () => void step().then(schedule)
    if (immediate) beat()
    else schedule()
  }

  onHide(stop)
  onScopeDispose(stop)
  return { start, stop }
}
