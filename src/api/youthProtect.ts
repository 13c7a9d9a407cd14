import type { Id } from './common'

/** Youth mode's password. Whether the mode is on is known to the device alone. */
export interface YouthProtectApi {
  'POST /youthProtect/setYouthProtectPassword': {
    input: { gamerId: Id; youthProtectPwd: string; confirmYouthProtectPwd: string }
  }
  'POST /youthProtect/closeYouthProtect': { input: { gamerId: Id; youthProtectPwd: string } }
  /** Without the password, by the account holder's identity. */
  'POST /youthProtect/resetYouthProtect': { input: { gamerId: Id; idCard: string; name: string } }
}

declare module './contract' {
  interface Endpoints extends YouthProtectApi {}
}
