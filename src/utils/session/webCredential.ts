import { http } from '@/utils/network/http'

/** The query key of the credential in an activity's address. */
export const CREDENTIAL_KEY = '_velt_auth_code'

let latest: string | undefined

/** A one-time credential that logs the user in on the mobile web site. */
export async function getWebCredential(): Promise<string | undefined> {
  const { data } = await http.get('/auth/getTempCredential')
  latest = data || undefined
  return latest
}

/** A link may bring somebody else's credential, and the activity would then run on their account. */
export const isOwnCredential = (code: string) => code === latest
