/** A one-to-many relation: followed gamers, joined circles, likes. */
export interface Links {
  of(owner: string): ReadonlySet<string>
  /** The reverse of `of`. */
  to(target: string): ReadonlySet<string>
  has(owner: string, target: string): boolean
  add(owner: string, target: string): void
  remove(owner: string, target: string): void
}

const none: ReadonlySet<string> = new Set()

function put(sets: Map<string, Set<string>>, key: string, value: string) {
  sets.set(key, (sets.get(key) ?? new Set<string>()).add(value))
}

export function createLinks(): Links {
  const all = new Map<string, Set<string>>()
  const reverse = new Map<string, Set<string>>()
  return {
    of: owner => all.get(owner) ?? none,
    to: target => reverse.get(target) ?? none,
    has: (owner, target) => all.get(owner)?.has(target) ?? false,
    add(owner, target) {
      put(all, owner, target)
      put(reverse, target, owner)
    },
    remove(owner, target) {
      all.get(owner)?.delete(target)
      reverse.get(target)?.delete(owner)
    },
  }
}
