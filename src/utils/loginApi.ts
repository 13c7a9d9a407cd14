import { loginOperations } from '@/api/login'
import { http } from './http'

/** Login requests. Their failures are the calling page's to tell. */
export const loginApi = loginOperations((path, body) => http.post(path, body, { showToast: false }))
