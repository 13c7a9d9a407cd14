import { events } from '@shell/events'

/**
 * Every event, with its listener's signature. A feature adds its own in its own file:
 *
 *   declare module '@/utils/bus' {
 *     interface BusEvents {
 *       order_paid: (orderId: Id) => void
 *     }
 *   }
 */
export interface BusEvents {
  REFRESH_PAGE: () => void
}

interface Bus {
  emit<Name extends keyof BusEvents>(name: Name, ...args: Parameters<BusEvents[Name]>): void
  on<Name extends keyof BusEvents>(name: Name, listener: BusEvents[Name]): void
  off<Name extends keyof BusEvents>(name: Name, listener: BusEvents[Name]): void
  hasListener(name: keyof BusEvents): boolean
}

/** App-wide events, on the shell's emitter. Components listen with `useBusEvent`. */
export const bus: Bus = {
  emit: events.emit,
  on: events.on,
  off: events.off,
  hasListener: events.hasListener,
}
