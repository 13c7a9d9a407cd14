import type { Call } from './routes'

/** Makes a route answer a gamer's repeated request, with the same `requestId`, as it did the first time. */
export function once<Fields extends { requestId?: number }, Reply>(handler: (call: Call<Fields>) => Reply) {
  const answered = new Map<string, { reply: Reply }>()

  return (call: Call<Fields>): Reply => {
    const requestId = call.input.text('requestId')
    if (!requestId) return handler(call)
    const key = `${call.me.gamerId} ${requestId}`
    const { reply } = answered.get(key) ?? { reply: handler(call) }
    answered.set(key, { reply })
    return reply
  }
}
