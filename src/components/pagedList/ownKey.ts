const keys = new WeakMap<object, string>()
let last = 0

/** What tells a row apart that has nothing of its own to tell it by. It stays the same as long as the row is there. */
export function ownKey(row: object): string {
  const key = keys.get(row) ?? `own ${++last}`
  keys.set(row, key)
  return key
}
