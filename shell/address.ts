function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Splits a URL into path and query. Each value is decoded once; a malformed one is left as it is. */
export function readUrl(url: string): { path: string; query: Record<string, string> } {
  const [whole = ''] = url.split('#')
  const cut = whole.indexOf('?')
  const pairs =
    cut < 0
      ? []
      : whole
          .slice(cut + 1)
          .split('&')
          .filter(Boolean)
  return {
    path: cut < 0 ? whole : whole.slice(0, cut),
    query: Object.fromEntries(
      pairs.map(pair => {
        const at = pair.indexOf('=')
        return at < 0 ? [decode(pair), ''] : [decode(pair.slice(0, at)), decode(pair.slice(at + 1))]
      }),
    ),
  }
}
