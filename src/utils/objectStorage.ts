import type COS from 'cos-js-sdk-v5'
import { readFile } from '@shell/files'
import type { UploadCredentials } from '@/api/upload'
import { config } from '@/config'
import { tool } from './tool'

/** The one way for files to the object storage: every uploader of the app stands on it. */

export const SLICE = 5 * 1024 * 1024
const RETRIES = 2
const RETRY_PAUSE = 800

type GetTicket = (scene: string, bzId: string) => Promise<UploadCredentials | undefined>

export interface PutOptions {
  /** A local file's path. */
  path: string
  key: string
  onProgress?: (fraction: number, sentBytes: number, totalBytes: number) => void
  /** Hands out the way to cancel, as soon as there is something to cancel. */
  onTask?: (cancel: () => void) => void
}

export interface StorageClient {
  /** The prefix of the keys that may be written. */
  dir: string
  /** Resolves with the object's location, without a scheme. */
  put(options: PutOptions): Promise<{ location: string }>
}

/** ".jpg" of "a/b.jpg"; nothing for a name without one. */
export const extensionOf = (name: string) => /\.[^./]*$/.exec(name)?.[0] ?? ''
/** The last part of a local path. */
export const fileNameOf = (path: string) => decodeURIComponent(path.split('/').pop() ?? '')

/** Where an object is stored. A picture's size stands in its key: readers take its shape from there. */
export function objectKey(dir: string, fileName: string, size?: { width?: number | string; height?: number | string }): string {
  const part = (letter: string, value?: number | string) => value ? `_${letter}${value}` : ''
  return `${dir}${tool.getUUID()}${part('w', size?.width)}${part('h', size?.height)}${extensionOf(fileName)}`
}

const metadata = ({ gamerId = '', targetId = '', targetDes = '', scene = '' }: UploadCredentials) => ({
  'x-cos-meta-gamer-id': gamerId,
  'x-cos-meta-target-id': targetId,
  'x-cos-meta-target-des': encodeURIComponent(targetDes),
  'x-cos-meta-target-scene': scene,
})

async function credentials(getTicket: GetTicket, scene: string, bzId: string): Promise<UploadCredentials> {
  const ticket = await getTicket(scene, bzId)
  if (!ticket?.credentials) throw new Error('获取上传凭证失败')
  return ticket
}

const isLineFailure = (error: unknown) => !(error as { statusCode?: number }).statusCode && !/cancel|abort/i.test(String((error as Error).message))
const pause = (ms: number) => new Promise(done => setTimeout(done, ms))

/** A client for one purpose. Whenever it must sign, it asks for fresh credentials. */
export async function createStorageClient(scene: string, bzId = '', { withMetadata = true, getTicket = tool.getTicket as GetTicket } = {}): Promise<StorageClient> {
  const [first, { default: Client }] = await Promise.all([credentials(getTicket, scene, bzId), import('cos-js-sdk-v5')])
  const host = config.storageUrl && new URL(config.storageUrl)
  const cos: COS = new Client({
    ...(host && { Domain: `${host.host}${host.pathname}`.replace(/\/$/, ''), Protocol: host.protocol }),
    getAuthorization: (_options, answer) => {
      credentials(getTicket, scene, bzId).then(
        ({ credentials: keys, startTime, expiredTime }) => answer({
          TmpSecretId: keys.tmpSecretId, TmpSecretKey: keys.tmpSecretKey, SecurityToken: keys.sessionToken, StartTime: startTime, ExpiredTime: expiredTime,
        }),
        () => answer({ TmpSecretId: '', TmpSecretKey: '', SecurityToken: '', StartTime: 0, ExpiredTime: 0 }),
      )
    },
  })

  return {
    dir: first.dir,
    async put({ path, key, onProgress, onTask }) {
      const Body = await readFile(path)
      let cancelled = false
      for (let attempt = 0; ; attempt++) {
        try {
          const { Location } = await cos.uploadFile({
            Bucket: first.bucketName, Region: first.region, Key: key, Body, SliceSize: SLICE,
            Headers: withMetadata ? metadata(first) : {},
            onProgress: ({ percent, loaded, total }) => onProgress?.(percent, loaded, total),
            onTaskReady: id => onTask?.(() => { cancelled = true; cos.cancelTask(id) }),
          })
          return { location: Location }
        } catch (error) {
          // A line that drops in the middle of a file gets another chance.
          if (cancelled || attempt >= RETRIES || !isLineFailure(error)) throw error
          await pause(RETRY_PAUSE * (attempt + 1))
        }
      }
    },
  }
}
