import { config } from '@/config'
import { queryText, type Params } from '@/utils/navigation/link'
import { CREDENTIAL_KEY, isOwnCredential } from '@/utils/session/webCredential'

/**
 * The web address of an activity path such as "/act/sign". Undefined for anything that would lead elsewhere, because
 * the address may carry a credential of the user.
 */
export function activityAddress(path: string, params: Params): string | undefined {
  const root = `${config.h5url}/${config.actWebViewKeyword}/`
  const text = config.h5url + path
  if (!URL.canParse(text) || !URL.canParse(root)) return undefined
  const address = new URL(text)
  if (!address.href.startsWith(new URL(root).href)) return undefined
  const codes = address.searchParams.getAll(CREDENTIAL_KEY)
  if (!codes.every(isOwnCredential)) {
    address.searchParams.delete(CREDENTIAL_KEY)
    for (const code of codes.filter(isOwnCredential)) address.searchParams.append(CREDENTIAL_KEY, code)
  }
  address.search += (address.search ? '&' : '?') + queryText(params)
  return address.href
}
