import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { keepFile } from '@shell/files'
import type { UploadCredentials } from '@/api/upload'
import { createStorageClient } from './objectStorage'
import { tool } from '@/utils/tool'

interface Sent {
  client: number
  Key: string
  Headers: Record<string, string>
  onTaskReady: (id: string) => void
}
type Outcome = 'stored' | 'hangs' | 'line lost' | number

/** The storage service's client: signs, then does what the next outcome says. Like the real one it falls silent once a task is cancelled. */
const service = vi.hoisted(() => ({
  outcomes: [] as Outcome[],
  sent: [] as Sent[],
  cancelled: [] as string[],
  clients: 0,
}))
vi.mock('cos-js-sdk-v5', () => ({
  default: class {
    client = ++service.clients
    constructor(
      private options: { getAuthorization: (request: object, answer: (keys: { TmpSecretId: string }) => void) => void },
    ) {}
    async uploadFile(params: Sent) {
      params.onTaskReady(`task ${service.sent.push({ ...params, client: this.client })}`)
      const { TmpSecretId } = await new Promise<{ TmpSecretId: string }>(done =>
        this.options.getAuthorization({}, done),
      )
      if (!TmpSecretId) throw new Error('missing "TmpSecretId"')
      const outcome = service.outcomes.shift() ?? 'stored'
      if (outcome === 'hangs') return new Promise(() => {})
      if (outcome === 'stored') return { Location: `host/cos/${params.Key}` }
      throw Object.assign(new Error('network error'), outcome === 'line lost' ? {} : { statusCode: outcome })
    }
    cancelTask(id: string) {
      service.cancelled.push(id)
    }
  },
}))

const credentials: UploadCredentials = {
  credentials: { tmpSecretId: 'id', tmpSecretKey: 'key', sessionToken: 'token' },
  startTime: 1,
  expiredTime: 2,
  bucketName: 'bucket',
  region: 'region',
  dir: 'img/',
  gamerId: '7',
  targetId: '12',
  targetDes: '订单',
  scene: 'feedback',
}
const getTicket = vi.spyOn(tool, 'getTicket')
const picture = () => keepFile(new Blob(['x'], { type: 'image/png' }), 'a.png').path
/** What became of an upload within ten minutes: it must have ended by then. */
async function outcomeOf(work: Promise<{ key: string }>) {
  let outcome = 'neither stored nor failed'
  work.then(
    ({ key }) => {
      outcome = `stored ${key.slice(-12)}`
    },
    (error: Error) => {
      outcome = error.message
    },
  )
  await vi.advanceTimersByTimeAsync(600_000)
  return outcome
}

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(service, { outcomes: [], sent: [], cancelled: [], clients: 0 })
  getTicket.mockReset().mockResolvedValue(credentials)
})
afterEach(() => {
  vi.useRealTimers()
})

describe('every upload ends', () => {
  it.each<[string, Outcome[], string, number]>([
    ['at once', [], 'stored _w30_h20.png', 1],
    ['after a line that was lost twice', ['line lost', 'line lost'], 'stored _w30_h20.png', 3],
    ['after a line that hung', ['hangs'], 'stored _w30_h20.png', 2],
    ['on a dead line', Array<Outcome>(9).fill('line lost'), '上传失败', 4],
    ['on a line that hangs for ever', Array<Outcome>(9).fill('hangs'), '上传失败', 4],
    ['after credentials that ran out early', [403], 'stored _w30_h20.png', 2],
    ['when it may not be stored', [403, 403], '上传失败', 2],
    ['when the service refuses it', [400], '上传失败', 1],
  ])('%s', async (_name, outcomes, expected, tries) => {
    service.outcomes = outcomes
    const client = await createStorageClient('feedback', '12')
    expect(await outcomeOf(client.put({ path: picture(), size: { width: 30, height: 20 } }))).toBe(expected)
    expect(service.sent).toHaveLength(tries)
  })

  it('goes on with the same object after a lost line, so that slices which arrived count', async () => {
    service.outcomes = ['line lost']
    await outcomeOf((await createStorageClient('feedback')).put({ path: picture() }))
    expect(service.sent[1]).toMatchObject({ client: service.sent[0]!.client, Key: service.sent[0]!.Key })
  })

  it('takes the folder of the newest credentials when the old one is refused', async () => {
    const client = await createStorageClient('feedback')
    getTicket.mockResolvedValue({ ...credentials, dir: 'tomorrow/' })
    service.outcomes = [403]
    await outcomeOf(client.put({ path: picture() }))
    expect(service.sent.map(({ Key }) => Key.split('/')[0])).toEqual(['img', 'tomorrow'])
  })
})

it('cancels on the client that runs the upload, and tells so', async () => {
  service.outcomes = ['hangs']
  const control = new AbortController()
  const upload = (await createStorageClient('feedback')).put({ path: picture(), signal: control.signal })
  await vi.advanceTimersByTimeAsync(10)
  control.abort(new Error('cancelled'))
  expect(await outcomeOf(upload)).toBe('cancelled')
  expect(service).toMatchObject({ cancelled: ['task 1'], sent: [{}] })
})

it('asks for credentials whenever it signs, and gives up when the server gives none', async () => {
  const client = await createStorageClient('quest', '12', { idName: 'bzid' })
  getTicket.mockResolvedValue(undefined)
  expect(await outcomeOf(client.put({ path: picture() }))).toBe('获取上传凭证失败')
  expect(getTicket.mock.calls).toEqual([
    ['quest', '12', 'bzid'],
    ['quest', '12', 'bzid'],
  ])
  await expect(createStorageClient('quest')).rejects.toThrow('获取上传凭证失败')
})

it('says whose file it is, in characters that a header may hold', async () => {
  const client = await createStorageClient('feedback')
  await outcomeOf(client.put({ path: picture() }))
  expect(service.sent[0]!.Headers).toEqual({
    'x-cos-meta-gamer-id': '7',
    'x-cos-meta-target-id': '12',
    'x-cos-meta-target-des': '%E8%AE%A2%E5%8D%95',
    'x-cos-meta-target-scene': 'feedback',
  })
})
