import { http } from '@/utils/network/http'

/** How the member programme hands a member over. */
export interface UnionUrlData {
  userId?: string
  ticket?: string
  redirectUrl?: string
}

let newest: UnionUrlData = {}

/** What the landing page was last opened with. The ticket is a secret: it stays in memory and is gone with the app. */
export const unionUrlData = {
  get: () => newest,
  set(data: UnionUrlData) {
    newest = data
  },
}

export const mvLogin = ({ userId = '', ticket = '' }: UnionUrlData) =>
  http.post('/mvLogin/mvLogin', { userId, ticket }, { showToast: false })
