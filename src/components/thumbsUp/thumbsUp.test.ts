import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, provide, ref } from 'vue'
import type { PostRecord, ThumbsUpResult } from '@/api/post'
import { rootContext } from '@/mixins/pageContexts'
import { usePostPagedHelper } from '@/composables/usePostPagedHelper'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import { post } from '../../../tests/post'
import ThumbsUp from './ThumbsUp.vue'

vi.mock('@/utils/chat/imUtil')

/** Requests that the test resolves. */
const requests: {
  path: string
  respond: (result?: ThumbsUpResult) => Promise<unknown>
  refuse: () => Promise<unknown>
}[] = []
let made = 0
let place: Awaited<ReturnType<typeof openPage>>
beforeAll(async () => {
  place = await openPage()
})
beforeEach(() => {
  session.userToken('t')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  requests.length = 0
  vi.spyOn(http, 'post').mockImplementation(
    ((path: string) =>
      new Promise((resolve, reject) =>
        requests.push({
          path,
          respond: data => {
            resolve({ code: 'succ', data } as never)
            return flushPromises()
          },
          refuse: () => {
            reject({ code: 'no', message: '操作太快了' })
            return flushPromises()
          },
        }),
      )) as never,
  )
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** The like of a post in a list, on a page that may show what was won. */
function list(fields: Partial<PostRecord>, openRewardTip?: () => void) {
  // A request that a test leaves open belongs to its post.
  const posts = ref([post({ postId: String(++made), ...fields })])
  const isSeen = ref(true)
  const wrapper = mount(
    defineComponent(() => {
      usePostPagedHelper(posts)
      if (openRewardTip) provide(rootContext, () => ({ openRewardTip }))
      return () => {
        const { postId, isThumbsUp, thumbsUpNum, extType } = posts.value[0]!
        return isSeen.value
          ? h(ThumbsUp, { postId, isThumbsUp, thumbsUpNum, isRedPacket: extType === 'RP' })
          : undefined
      }
    }),
    { global: place.global },
  )
  const button = () => wrapper.get('button')
  return {
    posts,
    /** "♥ 5", or "点赞" with nothing before it while not liked. */
    shown: () => `${button().attributes('aria-pressed') === 'true' ? '♥ ' : ''}${button().text()}`,
    async tap(after = 600) {
      vi.advanceTimersByTime(after)
      await button().trigger('click')
    },
    /** The card scrolls out of view, or back into it. */
    async see(seen: boolean) {
      isSeen.value = seen
      await nextTick()
    },
  }
}

const LIKE = '/post/clickPostThumbsUp'
const UNLIKE = '/post/cancelPostThumbsUp'

describe('a like', () => {
  it('shows at once, and updates the list on success', async () => {
    const { tap, shown, posts } = list({ thumbsUpNum: '0' })
    expect(shown()).toBe('点赞')
    await tap()
    expect([shown(), posts.value[0]!.thumbsUpNum]).toEqual(['♥ 1', '0'])
    await requests[0]!.respond()
    expect([shown(), posts.value[0]!.thumbsUpNum]).toEqual(['♥ 1', 1])
  })

  it("that is rejected rolls back to the list's current value", async () => {
    const { tap, shown, posts } = list({ thumbsUpNum: 4 })
    await tap()
    posts.value[0]!.thumbsUpNum = 8
    await requests[0]!.refuse()
    expect([shown(), posts.value[0]!.isThumbsUp]).toEqual(['8', undefined])
  })

  it('counts once, however fast the taps', async () => {
    const { tap, shown } = list({ thumbsUpNum: 4 })
    await tap()
    await tap(300)
    expect([shown(), requests.length]).toEqual(['♥ 5', 1])
  })

  it("undone while pending ends in the user's last state", async () => {
    const { tap, shown } = list({ thumbsUpNum: 4 })
    await tap()
    await tap()
    expect([shown(), requests.length]).toEqual(['4', 1])
    await requests[0]!.respond()
    expect([shown(), requests.map(({ path }) => path)]).toEqual(['4', [LIKE, UNLIKE]])
    await requests[1]!.respond()
    expect(shown()).toBe('4')
  })

  it('lives on while its card is out of view', async () => {
    const { tap, shown, see, posts } = list({ thumbsUpNum: 4 })
    await tap()
    await see(false)
    await see(true)
    expect(shown()).toBe('♥ 5')
    await see(false)
    await requests[0]!.respond()
    expect([posts.value[0]!.isThumbsUp, posts.value[0]!.thumbsUpNum]).toEqual([true, 5])
    await see(true)
    expect(shown()).toBe('♥ 5')
  })

  it('sends a logged-out user to the login', async () => {
    session.clearTicket()
    const { tap, shown } = list({})
    await tap()
    vi.advanceTimersByTime(1500)
    vi.useRealTimers()
    await settled()
    expect([shown(), requests.length, openUrls()[1]]).toEqual([
      '点赞',
      0,
      '/pagesPassport/index?returnUrl=%2Fpages%2Fpost%2Fpost',
    ])
  })
})

describe('an unlike', () => {
  it.each([
    ['at once', undefined, '4'],
    ['only after the response where coins were won', 'RP', '♥ 5'],
  ])('shows %s', async (_, extType, meanwhile) => {
    const { tap, shown } = list({ isThumbsUp: true, thumbsUpNum: 5, extType })
    await tap()
    expect(shown()).toBe(meanwhile)
    await requests[0]!.refuse()
    expect(shown()).toBe('♥ 5')
    await tap()
    await requests[1]!.respond()
    expect([shown(), requests[1]!.path]).toEqual(['4', UNLIKE])
  })
})

describe('coins won by a like', () => {
  const win = { openVcoinRedpacketResult: { amount: 1.5, redPacketId: '7' } }
  const withRedPacket = { extType: 'RP', extInfos: { RP: { status: 'wait_receive' as const } } }
  it.each([
    ['where the page can', true, true],
    ['also when the card is out of view', true, false],
    ['nowhere else', false, true],
  ])('are shown %s, and the red packet is received everywhere', async (_, can, isSeen) => {
    const openRewardTip = vi.fn()
    const { tap, see, posts } = list(withRedPacket, can ? openRewardTip : undefined)
    await tap()
    await see(isSeen)
    await requests[0]!.respond(win)
    expect(posts.value[0]!.extInfos!.RP!.status).toBe('received')
    expect(openRewardTip.mock.calls).toEqual(can ? [[{ type: 'like', amount: 1.5, redPacketId: '7' }]] : [])
  })
})
