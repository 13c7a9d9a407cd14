import { onScopeDispose } from 'vue'
import { bus, type BusEvents } from '@/utils/bus'

/** Listens to an app-wide event for as long as the component lives, also while its page is covered. */
export function useBusEvent<Name extends keyof BusEvents>(name: Name, listener: BusEvents[Name]) {
  bus.on(name, listener)
  onScopeDispose(() => bus.off(name, listener))
}
