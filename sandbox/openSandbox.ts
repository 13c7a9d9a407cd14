import { createSandbox } from './app'
import { createClient } from './client'
import type { WorldOptions } from './world'

/** For tests: the sandbox with typed clients. */
export function openSandbox(options?: WorldOptions) {
  const { app, ...sandbox } = createSandbox(options)

  /** A client with this login token; without one, a visitor. */
  const caller = (token = '') => createClient(app, token)
  return {
    ...sandbox,
    app,
    caller,
    player: (tel: string) => caller(sandbox.sessions.open(sandbox.world.gamerByTel(tel)!)),
  }
}
