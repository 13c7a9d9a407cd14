import { openSandbox } from '../../openSandbox'

/** For tests: a community, and what its players (by their place in the world's list) and visitors get from it. */
export function openCommunity(posts?: number) {
  const { world, sessions, caller } = openSandbox({ posts })
  const people = [...world.gamers.values()]
  const visitor = caller()
  const player = (index: number) => caller(sessions.open(people[index]!))
  return { world, people, visitor, player }
}
