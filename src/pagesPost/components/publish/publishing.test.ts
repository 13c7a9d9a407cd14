import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { useUploadStore } from '@/store/upload'
import { findFailedTask } from './publishing'

test.each([
  ['post.refused', true],
  ['server_no_response', false],
])('a new editor opens on the post that failed with "%s": %s', (code, isOpened) => {
  setActivePinia(createPinia())
  const store = useUploadStore()
  store.addFailedTask({ type: 'post', params: {}, uploadFiles: [] }, { code }, '')
  const { taskId } = store.ownTasks[0]!
  expect(findFailedTask('post', taskId)?.taskId).toBe(taskId)
  expect(findFailedTask('post')?.taskId).toBe(isOpened ? taskId : undefined)
})
