const keys = new WeakMap<object, string>()
let last = 0

/** A stable generated key for a row that has no id. */
export function ownKey(row: object): string {
  const key = keys.get(row) ?? `own ${++last}`
  keys.set(row, key)
  return key
}
