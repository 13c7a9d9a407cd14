/** Runs `work` when the browser is idle, or after `timeout` ms. */
export function whenIdle(work: () => void, timeout = 3000) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(work, { timeout })
  else setTimeout(work)
}
