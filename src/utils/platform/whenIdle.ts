const PATIENCE = 200 // ms

/** Runs `work` when the phone has nothing better to do, or soon in any case. */
export function whenIdle(work: () => void) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(work, { timeout: PATIENCE })
  else setTimeout(work)
}
