import { createHash, createHmac, randomUUID } from 'node:crypto'
import type { UploadCredentials } from '../../src/api/upload'
import type { Clock } from '../clock'

const BUCKET = 'velt-1250000000'
const REGION = 'ap-sandbox'
const HALF_HOUR = 1800

interface Grant {
  key: string
  token: string
  ends: number
  dir: string
}

/** An error in the storage protocol's format. */
export class StorageRefusal extends Error {
  constructor(
    readonly status: 400 | 403 | 404,
    readonly code: string,
    message: string,
  ) {
    super(message)
  }
}
const denied = (message = 'Access Denied.') => new StorageRefusal(403, 'AccessDenied', message)

const sha1 = (text: string) => createHash('sha1').update(text).digest('hex')
const hmac = (key: string, text: string) => createHmac('sha1', key).update(text).digest('hex')
const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, char => `%${char.charCodeAt(0).toString(16).toUpperCase()}`)

/** "a=1&b=2" of the named values, each name in lower case. */
const signedPairs = (names: string, valueOf: (name: string) => string | undefined) =>
  names
    .split(';')
    .filter(Boolean)
    .map(name => `${name}=${encode(valueOf(decodeURIComponent(name)) ?? '')}`)
    .join('&')

/** Issues short-lived upload credentials and verifies signatures made with them. */
export function createCredentials(clock: Clock) {
  const grants = new Map<string, Grant>()

  function grantOf(id: string | null | undefined, token: string | null | undefined, key: string): Grant {
    const grant = grants.get(id ?? '')
    if (!grant || grant.token !== token)
      throw new StorageRefusal(
        403,
        'InvalidAccessKeyId',
        'The Access Key Id you provided does not exist in our records.',
      )
    if (grant.ends <= clock.now()) throw denied('Request has expired')
    if (!key.startsWith(grant.dir)) throw denied()
    return grant
  }
  function compare(given: string | null | undefined, right: string) {
    if (given !== right)
      throw new StorageRefusal(403, 'SignatureDoesNotMatch', 'The Signature you specified is invalid.')
  }

  return {
    grant(
      { scene, gamerId, targetId }: { scene: string; gamerId: string; targetId: string },
      seconds = HALF_HOUR,
    ): UploadCredentials {
      const now = Math.floor(clock.now() / 1000)
      const [id, key, token] = [randomUUID(), randomUUID(), randomUUID()]
      const dir = `${scene}/${new Date(clock.now()).toISOString().slice(0, 10).replaceAll('-', '')}/${gamerId}/`
      for (const [old, { ends }] of grants) if (ends < clock.now() - HALF_HOUR * 1000) grants.delete(old)
      grants.set(id, { key, token, ends: (now + seconds) * 1000, dir })
      return {
        credentials: { tmpSecretId: id, tmpSecretKey: key, sessionToken: token },
        startTime: now,
        expiredTime: now + seconds,
        bucketName: BUCKET,
        region: REGION,
        dir,
        gamerId,
        targetId,
        targetDes: '',
        scene,
      }
    },

    /** Rejects a request for `key` without a valid signature. `scope` is the key prefix that it accesses. */
    checkRequest(request: Request, key: string, scope = key) {
      const signed = new URLSearchParams(request.headers.get('authorization') ?? '')
      const { key: secret } = grantOf(signed.get('q-ak'), request.headers.get('x-cos-security-token'), scope)
      const query = new Map([...new URL(request.url).searchParams].map(([name, value]) => [name.toLowerCase(), value]))
      const format = [
        request.method.toLowerCase(),
        `/${key}`,
        signedPairs(signed.get('q-url-param-list') ?? '', name => query.get(name)),
        signedPairs(signed.get('q-header-list') ?? '', name => request.headers.get(name) ?? undefined),
        '',
      ].join('\n')
      const toSign = ['sha1', signed.get('q-sign-time'), sha1(format), ''].join('\n')
      compare(signed.get('q-signature'), hmac(hmac(secret, signed.get('q-key-time') ?? ''), toSign))
    },
  }
}
