import type { Context, Next } from 'hono'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'

/** Delays, changes or fails responses: for tests, and for trying the app on a bad network. */
export interface Fault {
  /** Matches the path below the API base ("/post/pageQueryPosts"), or that of a picture or a file ("/res/..."). */
  path: string | RegExp
  /** ms before the reply. */
  delay?: number
  /** Holds the reply until this resolves: unlike a delay, it can't run out on a busy machine. */
  until?: Promise<unknown>
  /** The reply's status, with `body`. */
  status?: number
  body?: unknown
  /** Closes the connection without a response. */
  drop?: boolean
  /** Changes the real reply. */
  change?: (body: unknown) => unknown
  /** How many requests it applies to; unlimited by default. */
  times?: number
}

const wait = (ms: number) => new Promise(done => setTimeout(done, ms))
const matches = ({ path }: Fault, requested: string) =>
  typeof path === 'string' ? requested.includes(path) : path.test(requested)

export function createFaults() {
  const active: Fault[] = []
  const remove = (fault: Fault) => {
    const at = active.indexOf(fault)
    if (at >= 0) active.splice(at, 1)
  }
  return {
    /** Sends `null` for every absent field, as many servers do. */
    sendsNulls: false,

    /** Returns a function that removes it. */
    add(fault: Fault) {
      active.push({ ...fault })
      const added = active.at(-1)!
      return () => remove(added)
    },
    clear() {
      active.splice(0)
    },
    list: () => [...active],

    /** Middleware that applies the first matching fault. */
    async apply(c: Context, next: Next, path: string) {
      const fault = active.find(one => matches(one, path))
      if (!fault) return next()
      if (fault.times !== undefined && --fault.times <= 0) remove(fault)
      if (fault.delay) await wait(fault.delay)
      await fault.until
      if (fault.drop) {
        ;(c.env as { incoming?: { destroy(): void } } | undefined)?.incoming?.destroy()
        return RESPONSE_ALREADY_SENT
      }
      if (fault.status || fault.body !== undefined) {
        const body = typeof fault.body === 'string' ? fault.body : JSON.stringify(fault.body ?? {})
        return new Response(body, { status: fault.status ?? 200, headers: { 'content-type': 'application/json' } })
      }
      await next()
      if (fault.change) c.res = Response.json(fault.change(await c.res.json()), { status: c.res.status })
      return undefined
    },
  }
}
