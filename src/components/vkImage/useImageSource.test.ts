import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive, type EffectScope } from 'vue'
import { container } from '@shell/container'
import { storage } from '@shell/storage'
import { config } from '@/config'
import { http } from '@/utils/network/http'
import { useImageSource, type ImageSource } from './useImageSource'

vi.mock('@/mixins/basics', () => ({ mCosImg: (name: string) => `/static/app-plus/img/${name}` }))
vi.mock('@/utils/network/http', () => ({ http: { post: vi.fn() } }))

const BROKEN = '/static/app-plus/img/img_error2.png'
const check = vi.mocked(http.post)
let scope: EffectScope

function picture(given: Partial<ImageSource>) {
  const props = reactive({ isPrefix: true, imageSuffix: '', ...given })
  scope = effectScope()
  return { props, ...scope.run(() => useImageSource(props))! }
}

beforeEach(() => {
  vi.useFakeTimers({ now: 7, toFake: ['Date'] })
  vi.spyOn(console, 'warn').mockReturnValue()
  config.imgUrl = 'https://img.test/'
  check.mockReset().mockResolvedValue({ code: 'succ', data: false })
})
afterEach(() => {
  scope.stop()
  localStorage.clear()
  delete container.saveFile
  vi.restoreAllMocks()
  vi.useRealTimers()
})

describe('a picture that never loads goes through', () => {
  it.each([
    {
      src: 'a/b.png',
      imageSuffix: '/listthumbnail',
      checks: 1,
      sources: [
        'https://img.test/a/b.png/listthumbnail',
        'https://img.test/a/b.png/listthumbnail?t=7',
        'https://img.test/a/b.png/listthumbnail?t=7&t=7',
        BROKEN,
        BROKEN,
      ],
    },
    {
      src: 'https://else.test/c.png',
      imageSuffix: '/listthumbnail',
      checks: 1,
      sources: ['https://else.test/c.png', 'https://else.test/c.png?t=7', 'https://else.test/c.png?t=7&t=7', BROKEN],
    },
    {
      src: 'a/b.png',
      takenDown: true,
      checks: 1,
      sources: [
        'https://img.test/a/b.png',
        '/static/app-plus/img/img_breach2.png',
        '/static/app-plus/img/img_breach2.png',
      ],
    },
    { src: '/static/x.png', checks: 0, sources: ['/static/x.png', BROKEN, BROKEN] },
    { src: 'k.png', isPrefix: false, checks: 1, sources: ['k.png', 'k.png?t=7'] },
  ])('$sources', async ({ sources, checks, takenDown, ...given }) => {
    check.mockResolvedValue({ code: 'succ', data: Boolean(takenDown) })
    const { realSrc, failed } = picture(given)
    const seen = [realSrc.value]
    while (seen.length < sources.length) {
      await failed()
      seen.push(realSrc.value)
    }
    expect(seen).toEqual(sources)
    expect(check.mock.calls.map(([path, data]) => [path, data])).toEqual(
      Array(checks).fill(['/ugc/image/check', { imgUrl: given.src }]),
    )
  })
})

it('waits for a picture only where one is to come', async () => {
  const { props, state, loaded } = picture({ src: '' })
  expect(state.value).toBe('shown')
  props.src = 'https://img.test/a.png'
  await nextTick()
  expect(state.value).toBe('loading')
  loaded()
  props.src = 'a.png' // the same address, spelt as a key
  await nextTick()
  expect(state.value).toBe('shown')
})

it("renders nothing without a source, and ignores the previous source's failures", async () => {
  const { props, realSrc, failed } = picture({ src: null })
  expect(realSrc.value).toBe('')
  props.src = 'a.png'
  await nextTick()
  const late = failed()
  props.src = 'b.png'
  await nextTick()
  await Promise.race([late, flushPromises()])
  expect(realSrc.value).toBe('https://img.test/b.png')
})

describe('on a phone that keeps files', () => {
  const KEY = 'IMAGE_CACHE:https:__img.test_a_b.png'
  const PICTURE = { headers: { 'content-type': 'image/png' } }
  const saved = (name: string) => `_doc/${name}`
  const host = vi.fn<(url: string) => Promise<Response>>()
  beforeEach(() => {
    container.saveFile = async (_, name) => saved(name)
    host.mockReset().mockImplementation(async () => new Response('picture', PICTURE))
    vi.stubGlobal('fetch', host)
  })
  afterEach(() => {
    vi.unstubAllGlobals()
  })

  it('fetches an image once, without the thumbnail suffix, and renders the file', async () => {
    const one = picture({ src: 'a/b.png', imageSuffix: '/listthumbnail' })
    const same = picture({ src: 'a/b.png' })
    await vi.waitFor(() => expect([one.realSrc.value, same.realSrc.value]).toEqual([saved('b.png'), saved('b.png')]))
    expect(storage.get(KEY)).toBe(saved('b.png'))
    expect(host.mock.calls.map(([url]) => url)).toEqual(['https://img.test/a/b.png'])
  })

  it('fetches a picture once, also when there is no room to keep it', async () => {
    container.saveFile = () => Promise.reject(new Error('full'))
    const one = picture({ src: 'a/full.png' })
    await vi.waitFor(() => expect(one.realSrc.value).toMatch(/^blob:/))
    const again = picture({ src: 'a/full.png' })
    await vi.waitFor(() => expect(again.realSrc.value).toBe(one.realSrc.value))
    expect(host).toHaveBeenCalledOnce()
  })

  it.each([
    ['is missing', { ...PICTURE, status: 404 }],
    ['is no picture', { headers: { 'content-type': 'audio/mp4' } }],
  ])('renders the thumbnail when the file %s', async (_, reply) => {
    host.mockResolvedValue(new Response('', reply))
    const { realSrc } = picture({ src: 'a/b.png', imageSuffix: '/listthumbnail' })
    await vi.waitFor(() => expect(realSrc.value).toBe('https://img.test/a/b.png/listthumbnail'))
    expect(storage.get(KEY)).toBeUndefined()
  })

  it('drops a file that is gone and loads the remote picture', async () => {
    storage.set(KEY, '_doc/gone.png')
    const { realSrc, failed } = picture({ src: 'a/b.png', imageSuffix: '/listthumbnail' })
    await vi.waitFor(() => expect(realSrc.value).toBe('_doc/gone.png'))
    await failed()
    expect([realSrc.value, storage.get(KEY)]).toEqual(['https://img.test/a/b.png/listthumbnail', undefined])
  })

  it('renders the newest image, whichever arrives first', async () => {
    let arrive!: (response: Response) => void
    host.mockImplementationOnce(
      () =>
        new Promise(resolve => {
          arrive = resolve
        }),
    )
    const { props, realSrc } = picture({ src: 'slow.png' })
    props.src = 'fast.png'
    await vi.waitFor(() => expect(realSrc.value).toBe(saved('fast.png')))
    arrive(new Response('late', PICTURE))
    await flushPromises()
    expect(realSrc.value).toBe(saved('fast.png'))
  })
})

it('asks about ten pictures a minute, however many fail', async () => {
  const { props, failed } = picture({ src: 'a.png' })
  const now = vi.spyOn(performance, 'now')
  for (const [time, checks] of [
    [1e9, 10],
    [1e9 + 59_999, 10],
    [1e9 + 60_000, 20],
  ] as const) {
    now.mockReturnValue(time)
    for (let n = 0; n < 15; n++) {
      props.src = `${time}/${n}.png`
      await nextTick()
      await failed()
    }
    expect(check).toHaveBeenCalledTimes(checks)
  }
})
