import type { ApiResult } from '../src/api/common'
import { loginOperations } from '../src/api/login'
import { API_BASE, createSandbox } from './app'
import { createClient } from './client'
import type { WorldOptions } from './world'

/** For tests: the services, and what a caller gets from them. */
export function openSandbox(options?: WorldOptions) {
  const { app, ...sandbox } = createSandbox(options)

  /** A caller with this login; a body is posted as JSON. */
  const untyped =
    (authorization = '') =>
    async <Data = unknown>(path: string, body?: object): Promise<ApiResult<Data>> => {
      const reply = await app.request(
        API_BASE + path,
        body
          ? {
              method: 'POST',
              headers: { authorization, 'content-type': 'application/json' },
              body: JSON.stringify(body),
            }
          : { headers: { authorization } },
      )
      return reply.json() as Promise<ApiResult<Data>>
    }
  const caller = (token = '') => Object.assign(untyped(token), createClient(app, token))
  return {
    ...sandbox,
    app,
    caller,
    player: (tel: string) => caller(sandbox.sessions.open(sandbox.world.gamerByTel(tel)!)),
    /** The login requests as the app makes them. */
    loginApi: (token?: string) => loginOperations(caller(token)),
  }
}
