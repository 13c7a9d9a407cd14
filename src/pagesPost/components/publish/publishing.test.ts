import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { useUploadStore } from '@/store/upload'
import { findFailedTask } from './publishing'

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
