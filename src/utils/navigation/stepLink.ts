import { readUrl } from '@shell/address'
import { tabStorage } from '@shell/storage'
import type { PagePath } from '@/app.config'
import { link, type Params } from './link'

/** Pages that act on a token in their query. So does any address with a `sid`. */
const STEP_PAGES: string[] = [
  '/pagesPassport/shortMessageVerification',
  '/pagesPassport/forgotPasswordCode',
  '/pagesPassport/resetPassword',
  '/pagesPassport/changePasswordCode',
  '/pagesPassport/changePassword',
  '/pagesPassport/bindMvCode',
  '/pagesMy/setting/originaCodeValidate',
  '/pagesMy/setting/changePhone',
  '/pagesMy/setting/changePhoneCode',
] satisfies PagePath[]

const STORAGE_KEY = 'stepLinks'
const KEPT = 30

/** Stored in place of the address, which holds a secret. A short hash will do: whoever writes a link never sees it. */
function fingerprint(url: string) {
  let hash = 0x811c9dc5
  for (const char of JSON.stringify(readUrl(url))) hash = Math.imul(hash ^ char.codePointAt(0)!, 0x01000193)
  return hash
}
const issued = () => tabStorage.get<number[]>(STORAGE_KEY) ?? []

/** Like `link`, for an address with a token that the server has just given to this tab. Only such an address opens a step. */
export function stepLink(path: PagePath, params: Params): string {
  const url = link(path, params)
  tabStorage.set(STORAGE_KEY, [...issued(), fingerprint(url)].slice(-KEPT))
  return url
}

/** A step whose address this tab didn't build: with somebody else's token it would hand the account over to them. */
export function isForeignStep(url: string): boolean {
  const { path, query } = readUrl(url)
  return (STEP_PAGES.includes(path) || 'sid' in query) && !issued().includes(fingerprint(url))
}
