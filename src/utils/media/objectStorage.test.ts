import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createTempFile } from '@shell/files'
import type { UploadCredentials } from '@/api/upload'
import { session } from '@/utils/session/session'
import { createStorageClient } from './objectStorage'
import { tool } from '@/utils/tool'

interface Sent {
  client: number
  Key: string
  Headers: Record<string, string>
  onTaskReady: (id: string) => void
}
type Outcome = 'stored' | 'hangs' | 'disconnected' | number

/** A fake storage SDK: signs, then plays the next outcome. Like the real one, it never settles a cancelled task. */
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
      private options: { getAuthorization: (request: object, result: (keys: { TmpSecretId: string }) => void) => void },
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
      throw Object.assign(new Error('network error'), outcome === 'disconnected' ? {} : { statusCode: outcome })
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
const picture = () => createTempFile(new Blob(['x'], { type: 'image/png' }), 'a.png').path
/** The upload's outcome after ten minutes, by when it must have settled. */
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

describe('every upload settles', () => {
  it.each<[string, Outcome[], string, number]>([
    ['at once', [], 'stored _w30_h20.png', 1],
    ['after two disconnects', ['disconnected', 'disconnected'], 'stored _w30_h20.png', 3],
    ['after a stall', ['hangs'], 'stored _w30_h20.png', 2],
    ['when offline', Array<Outcome>(9).fill('disconnected'), '上传失败', 4],
    ['when every attempt stalls', Array<Outcome>(9).fill('hangs'), '上传失败', 4],
    ['after credentials that ran out early', [403], 'stored _w30_h20.png', 2],
    ['when it may not be stored', [403, 403], '上传失败', 2],
    ['when the service refuses it', [400], '上传失败', 1],
  ])('%s', async (_name, outcomes, expected, tries) => {
    service.outcomes = outcomes
    const client = await createStorageClient('feedback', '12')
    expect(await outcomeOf(client.put({ path: picture(), size: { width: 30, height: 20 } }))).toBe(expected)
    expect(service.sent).toHaveLength(tries)
  })

  it('resumes the same object after a disconnect, so that uploaded slices are kept', async () => {
    service.outcomes = ['disconnected']
    await outcomeOf((await createStorageClient('feedback')).put({ path: picture() }))
    expect(service.sent[1]).toMatchObject({ client: service.sent[0]!.client, Key: service.sent[0]!.Key })
  })

  it('uses the folder of the newest credentials when the old one is rejected', async () => {
    const client = await createStorageClient('feedback')
    getTicket.mockResolvedValue({ ...credentials, dir: 'tomorrow/' })
    service.outcomes = [403]
    await outcomeOf(client.put({ path: picture() }))
    expect(service.sent.map(({ Key }) => Key.split('/')[0])).toEqual(['img', 'tomorrow'])
  })
})

it('cancels on the client that runs the upload, and rejects with the reason', async () => {
  service.outcomes = ['hangs']
  const control = new AbortController()
  const upload = (await createStorageClient('feedback')).put({ path: picture(), signal: control.signal })
  await vi.advanceTimersByTimeAsync(10)
  control.abort(new Error('cancelled'))
  expect(await outcomeOf(upload)).toBe('cancelled')
  expect(service).toMatchObject({ cancelled: ['task 1'], sent: [{}] })
})

it('requests credentials for every signature, and fails when the server returns none', async () => {
  const client = await createStorageClient('quest', '12', { idName: 'bzid' })
  getTicket.mockResolvedValue(undefined)
  expect(await outcomeOf(client.put({ path: picture() }))).toBe('获取上传凭证失败')
  expect(getTicket.mock.calls).toEqual([
    ['quest', '12', 'bzid'],
    ['quest', '12', 'bzid'],
  ])
  await expect(createStorageClient('quest')).rejects.toThrow('获取上传凭证失败')
})

it('stores nothing in the name of whoever has logged in meanwhile', async () => {
  const client = await createStorageClient('feedback')
  session.userInfo({ gamerId: '8', nickName: '', avatar: '', username: '' })
  expect(await outcomeOf(client.put({ path: picture() }))).toBe('获取上传凭证失败')
  expect(getTicket).toHaveBeenCalledTimes(1)
})

it("sends the owner's metadata as header-safe text", async () => {
  const client = await createStorageClient('feedback')
  await outcomeOf(client.put({ path: picture() }))
  expect(service.sent[0]!.Headers).toEqual({
    'x-cos-meta-gamer-id': '7',
    'x-cos-meta-target-id': '12',
    'x-cos-meta-target-des': '%E8%AE%A2%E5%8D%95',
    'x-cos-meta-target-scene': 'feedback',
  })
})

it('asks for credentials again in the name of whoever began, when the line has lost them', async () => {
  const tokens: unknown[] = []
  const token = vi.spyOn(session, 'userToken').mockReturnValue('first')
  vi.stubGlobal('fetch', async (_: string, { headers }: { headers: Record<string, string> }) => {
    token.mockReturnValue('second')
    if (tokens.push(headers.Authorization) === 1) throw new TypeError('Failed to fetch')
    return Response.json({ data: credentials })
  })
  getTicket.mockRestore() // the last test
  const ticket = tool.getTicket('feedback')
  await vi.advanceTimersByTimeAsync(5000)
  expect(await ticket).toEqual(credentials)
  expect(tokens).toEqual(['first', 'first'])
  vi.unstubAllGlobals()
  token.mockRestore()
})
