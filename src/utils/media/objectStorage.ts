import type COS from 'cos-js-sdk-v5'
import { fileName, readFile } from '@shell/files'
import { whenOnline } from '@shell/network'
import type { UploadCredentials } from '@/api/upload'
import { config } from '@/config'
import { objectKey, type MediaSize } from './objectKey'
import { tool } from '@/utils/tool'

/** The one way for files to the object storage: every uploader of the app stands on it. */

const SLICE = 5 * 1024 * 1024
const PAUSES = [1000, 3000, 6000] // before each new try
const OFFLINE_PATIENCE = 30_000
const BEAT = 5000
const SILENT_BEATS = 12 // a minute without a byte: the line hangs

/** Its message is fit to be shown. */
export class UploadFailure extends Error {
  constructor(message: '上传失败' | '获取上传凭证失败', cause?: unknown) {
    super(message, { cause })
  }
}

export interface PutOptions {
  /** A local file's path. */
  path: string
  /** Where the extension comes from, when the path's own name is not the one. */
  name?: string
  /** Written into the key. */
  size?: MediaSize
  onProgress?: (fraction: number) => void
  signal?: AbortSignal
}

export interface StorageClient {
  /** Stores a file. Ends in any case: stored, with an `UploadFailure`, or with the signal's reason. */
  put(options: PutOptions): Promise<{ key: string; url: string }>
}

interface ClientOptions {
  withMetadata?: boolean
  /** How the credential request names the id. */
  idName?: 'bzId' | 'bzid'
}

const metadata = ({ gamerId = '', targetId = '', targetDes = '', scene = '' }: UploadCredentials) => ({
  'x-cos-meta-gamer-id': gamerId,
  'x-cos-meta-target-id': targetId,
  'x-cos-meta-target-des': encodeURIComponent(targetDes),
  'x-cos-meta-target-scene': scene,
})

let bytesMoved = 0 // by all uploads: a browser sends a few at a time, the others wait their turn

/** One try. The client falls silent when a task is cancelled, and waits for ever on a line that hangs. */
function send(cos: COS, file: COS.UploadFileParams, { onProgress, signal }: PutOptions): Promise<string> {
  let stopWatching = () => {}
  return new Promise<string>((done, fail) => {
    let task = ''
    let seen = bytesMoved
    let silent = 0
    const stop = (reason: unknown) => {
      cos.cancelTask(task)
      fail(reason)
    }
    const cancel = () => stop(signal!.reason)
    const beat = setInterval(() => {
      silent = bytesMoved === seen ? silent + 1 : 0
      seen = bytesMoved
      if (silent === SILENT_BEATS) stop(new Error('the line hangs'))
    }, BEAT)
    signal?.addEventListener('abort', cancel)
    stopWatching = () => {
      clearInterval(beat)
      signal?.removeEventListener('abort', cancel)
    }

    let before = 0
    cos
      .uploadFile({
        ...file,
        onTaskReady: id => {
          task = id
        },
        onProgress: ({ loaded, total }) => {
          bytesMoved += Math.abs(loaded - before)
          before = loaded
          onProgress?.(total ? loaded / total : 1)
        },
      })
      .then(({ Location }) => done(Location), fail)
  }).finally(() => stopWatching())
}

const failed = (cause: unknown) => {
  throw new UploadFailure('上传失败', cause)
}
const pause = (ms: number) => new Promise(done => setTimeout(done, ms))
const aborted = (signal?: AbortSignal) =>
  new Promise<never>((_, fail) => signal?.addEventListener('abort', () => fail(signal.reason)))

/** A client for one purpose. Whenever it must sign, it asks for fresh credentials. */
export async function createStorageClient(
  scene: string,
  bzId = '',
  { withMetadata = true, idName }: ClientOptions = {},
): Promise<StorageClient> {
  // The deployment's own storage service; without one, the vendor's public address.
  const service = config.storageUrl ? new URL(config.storageUrl, location.href) : undefined
  const protocol = service?.protocol ?? 'https:'

  let refusal: UploadFailure | undefined
  async function credentials(): Promise<UploadCredentials> {
    refusal = undefined
    const answer = await tool.getTicket(scene, bzId, idName).catch((cause: unknown) => {
      throw new UploadFailure('获取上传凭证失败', cause)
    })
    if (answer?.credentials) return (ticket = answer)
    throw (refusal = new UploadFailure('获取上传凭证失败'))
  }
  let ticket: UploadCredentials
  const [, { default: Client }] = await Promise.all([credentials(), import('cos-js-sdk-v5').catch(failed)])

  const connect = () =>
    new Client({
      ...(service && { Domain: service.host + service.pathname, Protocol: protocol }),
      FileParallelLimit: 100, // the uploaders have limits of their own
      ChunkRetryTimes: 0, // each request is retried already
      ProgressInterval: 200,
      getAuthorization: (_request, answer) => {
        credentials().then(
          ({ credentials: keys, startTime, expiredTime }) =>
            answer({
              TmpSecretId: keys.tmpSecretId,
              TmpSecretKey: keys.tmpSecretKey,
              SecurityToken: keys.sessionToken,
              StartTime: startTime,
              ExpiredTime: expiredTime,
            }),
          () => answer({ TmpSecretId: '', TmpSecretKey: '', SecurityToken: '', StartTime: 0, ExpiredTime: 0 }),
        )
      },
    })
  let cos = connect()

  return {
    async put(options) {
      const { path, name = fileName(path), size, signal } = options
      const Body = await readFile(path).catch(failed)
      const place = () => ({ Bucket: ticket.bucketName, Region: ticket.region, Key: objectKey(ticket.dir, name, size) })
      let target = place()
      for (let tries = 0; ; tries++) {
        signal?.throwIfAborted()
        try {
          const location = await send(
            cos,
            { ...target, Body, SliceSize: SLICE, Headers: withMetadata ? metadata(ticket) : {} },
            options,
          )
          return { key: target.Key, url: `${protocol}//${location}` }
        } catch (error) {
          if (signal?.aborted || refusal) throw refusal ?? error
          const { statusCode } = error as { statusCode?: number }
          if (statusCode === 403 && tries === 0) {
            // The credentials have run out before their time, or allow another folder by now: a new client asks for others.
            cos = connect()
            target = place()
          } else if (!statusCode && tries < PAUSES.length) {
            // The line is lost. What has arrived of a large file is kept.
            await Promise.race([whenOnline(OFFLINE_PATIENCE).then(() => pause(PAUSES[tries]!)), aborted(signal)])
          } else {
            failed(error)
          }
        }
      }
    },
  }
}
