interface Entry {
  callback: () => void
  interval: number
  lastTick: number
}

const TICK = 100
const entries = new Map<string, Entry>()
let running: ReturnType<typeof setInterval> | undefined

function tick() {
  const now = performance.now() // the phone's clock can be set back
  for (const entry of entries.values()) {
    if (now - entry.lastTick < entry.interval) continue
    entry.lastTick = now
    entry.callback()
  }
}

/** One interval for all countdowns; it stops when none is left. */
export const globalTimer = {
  addTimer(key: string, callback: () => void, interval = 1000) {
    entries.set(key, { callback, interval, lastTick: performance.now() })
    running ??= setInterval(tick, TICK)
  },
  removeTimer(key: string) {
    entries.delete(key)
    if (entries.size) return
    clearInterval(running)
    running = undefined
  },
}
