import { config } from '@/config'
import { queryText, type Params } from '@/utils/navigation/link'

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
  address.search += (address.search ? '&' : '?') + queryText(params)
  return address.href
}
