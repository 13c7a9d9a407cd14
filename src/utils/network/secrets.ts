const SECRET =
  /^(.*(password|pwd|token|secret|ticket|idcard|idno|identityno|certno|halvenano|bankcardno).*|authorization|stoken|sid|sessionid|registerproof|realname|tel|formlist|.*itemlist|user|iosreceiptdata|(sms|auth_?|verify|valid|temp|wechat)?code|_velt_auth_code)$/i
/** Beside such a number, `name` is its holder's legal name. */
const HOLDERS_NUMBER = /idcard|halvenano|bankcardno/i

/**
 * A copy with passwords, codes, tokens, phone numbers, legal names, identity and card numbers masked, except the fields in `keep`.
 * The answers to a form that the server defines are masked as a whole: any of them may be personal.
 */
export function hideSecrets(value: unknown, keep: string[] = []): unknown {
  if (Array.isArray(value)) return value.map(one => hideSecrets(one))
  if (typeof value !== 'object' || value === null) return value
  const hasHolder = Object.keys(value).some(key => HOLDERS_NUMBER.test(key))
  const isSecret = (key: string) => SECRET.test(key) || (hasHolder && key === 'name')
  return Object.fromEntries(
    Object.entries(value).map(([key, inner]) => [
      key,
      isSecret(key) && !keep.includes(key) && inner !== '' && inner !== null ? '***' : hideSecrets(inner),
    ]),
  )
}

/** Empties the secrets in a query string, including those in URLs nested in its values. */
export function emptySecrets(query: string): string {
  return query
    .split('&')
    .map(pair => {
      const at = pair.indexOf('=')
      if (at < 0) return pair
      const [key, value] = [pair.slice(0, at), pair.slice(at + 1)]
      if (SECRET.test(key)) return `${key}=`
      if (!/%3f|\?/i.test(value)) return pair
      try {
        const inner = decodeURIComponent(value)
        const cut = inner.indexOf('?')
        const clean = inner.slice(0, cut + 1) + emptySecrets(inner.slice(cut + 1))
        return clean === inner ? pair : `${key}=${value === inner ? clean : encodeURIComponent(clean)}`
      } catch {
        return `${key}=`
      }
    })
    .join('&')
}
