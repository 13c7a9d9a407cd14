import type { Call } from './routes'

/** Runs a gamer's request once: its repeat, with the same `requestId`, gets the first reply again. */
export function createOnce<Reply>() {
  const replies = new Map<string, Reply>()

  return function once({ me, input }: Call<{ requestId?: number }>, run: () => Reply): Reply {
    const requestId = input.text('requestId')
    if (!requestId) return run()
    const key = `${me.gamerId} ${requestId}`
    const reply = replies.get(key) ?? run()
    replies.set(key, reply)
    return reply
  }
}
