function dropNulls(value: unknown) {
  if (typeof value !== 'object' || !value) return
  for (const [name, field] of Object.entries(value)) {
    if (field === null && !Array.isArray(value)) delete (value as Record<string, unknown>)[name]
    else dropNulls(field)
  }
}

/** Parses what a server has sent. Many write `null` for a field that is absent: left out, default values apply to it. */
export function parseJson(text: string): unknown {
  const value: unknown = JSON.parse(text)
  dropNulls(value)
  return value
}
