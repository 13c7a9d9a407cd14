import { loginOperations } from '@/api/login'
import { http } from '@/utils/network/http'

const quiet = { showToast: false }

/** Login requests. Their failures are the calling page's to tell. */
export const loginApi = loginOperations((path, body) => http.post(path, body, quiet))

/** A code to the phone of the account that is logged in; answers with the message's token. */
export const sendOldTelSms = () => http.get<string>('/gamerCenter/sendOldTelSms', undefined, quiet)
