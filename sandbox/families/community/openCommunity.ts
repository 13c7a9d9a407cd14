import { openSandbox } from '../../openSandbox'

/** For tests: a community, with clients for its players (by index) and for a visitor. */
export function openCommunity(posts?: number) {
  const { world, sessions, caller } = openSandbox({ posts })
  const people = [...world.gamers.values()]
  const visitor = caller()
  const player = (index: number) => caller(sessions.open(people[index]!))
  return { world, people, visitor, player }
}
