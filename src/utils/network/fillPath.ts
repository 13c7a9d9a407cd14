class AddressError extends Error {
  readonly code = 'bad_address'
  constructor() {
    super('链接无效')
  }
}

type Fields = Record<string, unknown>

/** Moves the values of a path's `:parameters` from the input into the path, encoded. */
export function fillPath(pattern: string, input: object = {}): { path: string; data: Fields } {
  const data: Fields = { ...input }
  const path = pattern.replace(/(.):(\w+)/g, (_, before: string, name: string) => {
    const value = String(data[name] ?? '')
    delete data[name]
    // These would change which path is requested.
    if (before === '/' && ['', '.', '..'].includes(value)) throw new AddressError()
    return before + encodeURIComponent(value)
  })
  return { path, data }
}
