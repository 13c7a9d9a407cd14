import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { useUploadStore } from '@/store/upload'
import { http } from '@/utils/network/http'
import { apiPublish, findFailedTask } from './publishing'

test.each([
  ['post.refused', undefined, true],
  ['post.refused', '开黑', true],
  ['post.refused', '截图', false],
  ['server_no_response', undefined, false],
])('what failed with "%s" comes back in a new editor for the topic %s: %s', (code, topic, isOpened) => {
  setActivePinia(createPinia())
  const store = useUploadStore()
  store.addFailedTask({ type: 'post', params: { place: '开黑' }, uploadFiles: [] }, { code }, '')
  const { taskId } = store.ownTasks[0]!
  expect(findFailedTask('post', taskId)?.taskId).toBe(taskId)
  expect(findFailedTask('post', undefined, topic)?.taskId).toBe(isOpened ? taskId : undefined)
})

test.each<[what: string, isSame: boolean, change: object, rewardAmount?: number]>([
  ['unchanged', true, {}],
  ['with another text', false, { content: '打卡啦' }],
  ['with a picture', false, { fileImgs: ['a.png'] }],
  ['with another text and a bounty', true, { content: '打卡啦' }, 5],
])('a draft sent again after a lost answer, %s, is the same post: %s', async (_, isSame, change, rewardAmount) => {
  localStorage.clear()
  const ids: unknown[] = []
  vi.spyOn(http, 'post').mockImplementation(((_path: string, { requestId }: { requestId: number }) => {
    ids.push(requestId)
    return Promise.reject({ code: 'server_no_response' })
  }) as unknown as typeof http.post)
  const draft = { title: '', content: '打卡', gameId: '1', fileImgs: [], rewardAmount }
  for (const body of [draft, { ...draft, ...change }]) await apiPublish('wenda', body, 'd1').catch(() => {})
  expect(ids[1] === ids[0]).toBe(isSame)
})
