import type { Context, Next } from 'hono'

/** Holds back, changes or fails replies: for tests, and for trying the app on a bad line. */
export interface Fault {
  /** Matches the path below the API base ("/post/pageQueryPosts"). */
  path: string | RegExp
  /** ms before the reply. */
  delay?: number
  /** The reply's status, with `body`. */
  status?: number
  body?: unknown
  /** No answer at all: the line is dead. */
  drop?: boolean
  /** Changes the real reply. */
  change?: (body: unknown) => unknown
  /** How often it strikes; for ever when not given. */
  times?: number
}

export function createFaults() {
  const active: Fault[] = []
  const hits = ({ path }: Fault, asked: string) => typeof path === 'string' ? asked.includes(path) : path.test(asked)
  return {
    add(fault: Fault) {
      active.push(fault)
      return () => { const at = active.indexOf(fault); if (at >= 0) active.splice(at, 1) }
    },
    clear() { active.splice(0) },
    /** What happens to this call, if anything. */
    match(path: string) {
      const fault = active.find(one => hits(one, path))
      if (!fault) return undefined
      if (fault.times !== undefined && --fault.times <= 0) active.splice(active.indexOf(fault), 1)
      return async (c: Context, next: Next) => {
        if (fault.delay) await new Promise(done => setTimeout(done, fault.delay))
        if (fault.drop) return new Response(null, { status: 499, headers: { 'x-sandbox-drop': '1' } })
        if (fault.status || fault.body !== undefined) {
          const body = typeof fault.body === 'string' ? fault.body : JSON.stringify(fault.body ?? {})
          return new Response(body, { status: fault.status ?? 200, headers: { 'content-type': 'application/json' } })
        }
        await next()
        if (fault.change) c.res = Response.json(fault.change(await c.res.json()), { status: c.res.status })
      }
    },
  }
}
