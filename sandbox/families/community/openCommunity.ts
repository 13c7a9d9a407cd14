import type { ApiResult } from '../../../src/api/common'
import type { PostRecord } from '../../../src/api/post'
import { openSandbox } from '../../openSandbox'

type Caller = <Data = PostRecord[]>(path: string, body?: object) => Promise<ApiResult<Data>>

/** For tests: a community, and what its players (by their place in the world's list) and visitors get from it. */
export function openCommunity(posts?: number) {
  const { world, sessions, caller } = openSandbox({ posts })
  const people = [...world.gamers.values()]
  const visitor: Caller = caller()
  const player = (index: number): Caller => caller(sessions.open(people[index]!))
  return { world, people, visitor, player }
}
