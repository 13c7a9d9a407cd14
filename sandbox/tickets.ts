import { randomUUID } from 'node:crypto'
import type { Clock } from './clock'

/** Short-lived values by random id: reset tokens, pending logins, auth codes. */
export function createTickets<Value>(clock: Clock, lifetime: number) {
  const open = new Map<string, { value: Value; ends: number }>()
  const peek = (id: string) => {
    const ticket = open.get(id)
    return ticket && ticket.ends > clock.now() ? ticket.value : undefined
  }
  return {
    issue(value: Value): string {
      for (const [id, { ends }] of open) if (ends <= clock.now()) open.delete(id)
      const id = randomUUID()
      open.set(id, { value, ends: clock.now() + lifetime })
      return id
    },
    peek,
    /** Returns the value and invalidates the ticket. */
    take(id: string): Value | undefined {
      const value = peek(id)
      open.delete(id)
      return value
    },
  }
}
