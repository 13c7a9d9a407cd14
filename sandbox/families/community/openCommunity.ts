import type { ApiResult } from '../../../src/api/common'
import type { PostRecord } from '../../../src/api/post'
import { API_BASE, createSandbox } from '../../app'

/** For tests: a community, and what its players (by their place in the world's list) and visitors get from it. */
export function openCommunity(posts?: number) {
  const { app, world, sessions } = createSandbox({ posts })
  const people = [...world.gamers.values()]
  const caller = (authorization: string) => async <Data = PostRecord[]>(path: string, body?: object): Promise<ApiResult<Data>> => {
    const reply = await app.request(API_BASE + path, body
      ? { method: 'POST', headers: { authorization, 'content-type': 'application/json' }, body: JSON.stringify(body) }
      : { headers: { authorization } })
    return reply.json() as Promise<ApiResult<Data>>
  }
  return {
    world,
    people,
    visitor: caller(''),
    player: (index: number) => caller(sessions.open(people[index]!)),
  }
}
