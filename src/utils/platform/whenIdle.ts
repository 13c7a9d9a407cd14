const TIMEOUT = 200 // ms

/** Runs `work` when the browser is idle, or after a short timeout. */
export function whenIdle(work: () => void) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(work, { timeout: TIMEOUT })
  else setTimeout(work)
}
