import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref, type EffectScope } from 'vue'
import type { PostRecord } from '@/api/post'
import { useAppStore } from '@/store'
import { post } from '../../tests/post'
import * as changes from '@/mixins/postEvents'
import { usePostPagedHelper } from './usePostPagedHelper'

vi.mock('@/utils/chat/imUtil')
setActivePinia(createPinia())

const author = (gamerId: unknown, isFollow = false) => ({
  authorInfo: { gamerId: gamerId as string, gamerName: '', gamerAvatar: '', isFollow },
})

const scopes: EffectScope[] = []
function listOf(...posts: PostRecord[]) {
  const list = ref(posts)
  const scope = effectScope()
  scopes.push(scope)
  scope.run(() => usePostPagedHelper(list))
  return { list, leave: () => scope.stop() }
}
afterEach(() => {
  for (const scope of scopes.splice(0)) scope.stop()
})

const adopted = { postCommentId: '7', gamerId: '2', gamerNickName: '鹿鸣', content: '夜里十点以后做。' }
it.each([
  [
    'a like adds one',
    () => changes.mixin_emitPostLike('1', true),
    post({ thumbsUpNum: '4' }),
    { isThumbsUp: true, thumbsUpNum: 5 },
  ],
  [
    'a like without a count makes one',
    () => changes.mixin_emitPostLike('1', true),
    post(),
    { isThumbsUp: true, thumbsUpNum: 1 },
  ],
  [
    'an unlike never goes below nothing',
    () => changes.mixin_emitPostLike('1', false),
    post({ isThumbsUp: true, thumbsUpNum: 0 }),
    { isThumbsUp: false, thumbsUpNum: 0 },
  ],
  ['a comment adds one', () => changes.mixin_emitPostComment('1', 1), post({ commentNum: 4 }), { commentNum: 5 }],
  ['ids are compared as text', () => changes.mixin_emitPostLike(1, true), post({ thumbsUpNum: 1 }), { thumbsUpNum: 2 }],
  ['another post stays', () => changes.mixin_emitPostLike('2', true), post({ thumbsUpNum: 1 }), { thumbsUpNum: 1 }],
  ['a follow marks the author', () => changes.mixin_emitPostFollow('9', true), post(author(9)), author(9, true)],
  ['a follow leaves other authors', () => changes.mixin_emitPostFollow('8', true), post(author('9')), author('9')],
  [
    'a won red packet is received',
    () => changes.mixin_emitPostRPStatus('1', 'received'),
    post({ extInfos: { RP: { status: 'wait_receive', redPacketId: '3' } } }),
    { extInfos: { RP: { status: 'received', redPacketId: '3' } } },
  ],
  [
    'no red packet, no status',
    () => changes.mixin_emitPostRPStatus('1', 'received'),
    post({ extInfos: {} }),
    { extInfos: {} },
  ],
  [
    'an adopted answer shows who gave it',
    () => changes.mixin_emitPostAdoptComment('1', adopted),
    post({ dataType: 'wenda', wendaStatus: 'pending' }),
    {
      wendaStatus: 'resolved',
      wendaStatusStr: '已解决',
      wendaAdoptComment: { gamerName: '鹿鸣', content: '夜里十点以后做。' },
    },
  ],
  ['only a question adopts', () => changes.mixin_emitPostAdoptComment('1', adopted), post(), { ...post() }],
])('%s', (_, change, before, after) => {
  const { list } = listOf(before)
  const row = list.value[0]
  change()
  expect(list.value[0]).toEqual({ ...before, ...after })
  expect(list.value[0]).toBe(row)
})

it('updates every open list, rows without an author included, until its page closes', () => {
  const lists = [
    listOf(post(author('9')), post({ postId: '2', ...author('9') })),
    listOf(post({ dataType: 'ad', authorInfo: undefined }), post(author('9'))),
  ]
  changes.mixin_emitPostFollow('9', true)
  expect(lists.flatMap(({ list }) => list.value.map(({ authorInfo }) => authorInfo?.isFollow))).toEqual([
    true,
    true,
    undefined,
    true,
  ])
  lists[0]!.leave()
  changes.mixin_emitPostDelete('1')
  expect(lists.map(({ list }) => list.value.length)).toEqual([2, 0])
})

it('clears the like, follow and ownership flags on logout', async () => {
  const store = useAppStore()
  store.setUserInfo({ gamerId: '1', nickName: '', avatar: '', username: '' })
  const { list } = listOf(post({ ...author('9', true), isThumbsUp: true, isCurrentUser: true, thumbsUpNum: 3 }))
  store.setUserInfo(null)
  await nextTick()
  expect(list.value[0]).toMatchObject({ ...author('9'), isThumbsUp: false, isCurrentUser: false, thumbsUpNum: 3 })
})
