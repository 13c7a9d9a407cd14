/** Without recursion: how deep a value is may be a stranger's choice. */
function dropNulls(value: unknown) {
  const found = [value]
  for (const one of found) {
    if (typeof one !== 'object' || !one) continue
    for (const [name, field] of Object.entries(one)) {
      if (field === null && !Array.isArray(one)) delete (one as Record<string, unknown>)[name]
      else found.push(field)
    }
  }
}

/** Parses what a server has sent. Many write `null` for a field that is absent: left out, default values apply to it. */
export function parseJson(text: string): unknown {
  const value: unknown = JSON.parse(text)
  dropNulls(value)
  return value
}
