/** A one-to-many relation: followed gamers, joined circles, likes. */
export interface Links {
  of(owner: string): ReadonlySet<string>
  has(owner: string, target: string): boolean
  add(owner: string, target: string): void
  remove(owner: string, target: string): void
}

const none: ReadonlySet<string> = new Set()

export function createLinks(): Links {
  const all = new Map<string, Set<string>>()
  return {
    of: owner => all.get(owner) ?? none,
    has: (owner, target) => all.get(owner)?.has(target) ?? false,
    add(owner, target) {
      const known = all.get(owner)
      if (known) known.add(target)
      else all.set(owner, new Set([target]))
    },
    remove(owner, target) {
      all.get(owner)?.delete(target)
    },
  }
}
