import type { Counter } from '../notices'
import type { World } from '../world'

/** Nobody is told what they did themselves, or what somebody they have blocked did. */
export const hearsOf = ({ community }: World, gamerId: string, actorId: string) =>
  gamerId !== actorId && !community.blocks.has(gamerId, actorId)

/** For each gamer, the list behind one unread counter: the counter says how many of its first entries are new. */
export function createFeed<Data>({ clock, notices }: World, counter: Counter) {
  type Entry = Data & { key: string; time: number }
  const lists = new Map<string, Entry[]>()
  /** The latest first. */
  const of = (gamerId: string): readonly Entry[] => lists.get(gamerId) ?? []
  const without = (gamerId: string, key: string) => of(gamerId).filter(entry => entry.key !== key)
  const isUnread = (gamerId: string, key: string) =>
    of(gamerId)
      .slice(0, notices.unreadOf(gamerId)[counter])
      .some(entry => entry.key === key)

  return {
    of,
    /** Replaces an entry with the same key. One that is still unread is not counted again. */
    add(gamerId: string, key: string, data: Data) {
      const isCounted = isUnread(gamerId, key)
      lists.set(gamerId, [{ ...data, key, time: clock.now() }, ...without(gamerId, key)])
      if (!isCounted) notices.count(gamerId, counter)
    },
    remove(gamerId: string, key: string) {
      const isCounted = isUnread(gamerId, key)
      lists.set(gamerId, without(gamerId, key))
      if (isCounted) notices.count(gamerId, counter, -1)
    },
  }
}
