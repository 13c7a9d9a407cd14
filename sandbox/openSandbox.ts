import { createSandbox } from './app'
import { createClient } from './client'
import type { WorldOptions } from './world'

/** For tests: the sandbox with typed clients. */
export function openSandbox(options?: WorldOptions) {
  const { app, ...sandbox } = createSandbox(options)

  /** A client with this login token, at this network address; without a token, a visitor. */
  const caller = (token = '', address?: string) => createClient(app, token, address)

  const tokens = new Map<string, string>()
  /** This gamer's client. It logs in with the first call, and again when the clock has outrun its login. */
  function as(gamerId: string) {
    const { sessions, world } = sandbox
    if (!sessions.gamerOf(tokens.get(gamerId) ?? '')) tokens.set(gamerId, sessions.open(world.gamers.get(gamerId)!))
    return caller(tokens.get(gamerId))
  }

  return {
    ...sandbox,
    app,
    caller,
    as,
    player: (tel: string) => caller(sandbox.sessions.open(sandbox.world.gamerByTel(tel)!)),
  }
}
