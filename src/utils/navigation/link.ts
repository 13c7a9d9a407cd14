import type { PagePath } from '@/app.config'

/** Addresses are built here and nowhere else: every value is encoded once, and nobody decodes by hand. */
export type Params = Record<string, string | number | boolean | null | undefined>

/** "a=1&b=2"; absent values are left out. */
export const queryText = (params: Params) =>
  Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')

/** The address of one of our pages: link('/pagesGame/detail', { gameId }). */
export const link = (path: PagePath, params: Params = {}) => withQuery(path, params)

/** Adds to the query of an address that is only known at run time, such as one from the server. */
export function withQuery(url: string, params: Params): string {
  const query = queryText(params)
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url
}

/** Whose page this is, for a title bar. The end of a long name tells. */
export const siteName = ({ host }: URL) => host.replace(/^.+(?=.{24}$)/, '…')
