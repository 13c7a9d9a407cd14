import { events } from '@shell/events'

/** App-wide events, on the shell's own channel. */
export const bus = {
  emit: events.emit,
  on: events.on,
  off: events.off,
}
