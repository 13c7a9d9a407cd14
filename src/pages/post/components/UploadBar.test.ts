import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { useUploadStore, type UploadTask } from '@/store/upload'
import { openPage, openUrls, settled } from '../../../../tests/inPage'
import UploadBar from './UploadBar.vue'

/** The bar over a task of the store. */
async function bar(fields: Partial<UploadTask>) {
  const { global } = await openPage()
  const store = useUploadStore()
  const task = store.createTask({ type: 'post', params: null, uploadFiles: [], scene: '', onFinish() {} })
  Object.assign(task, { taskId: '7', ...fields })
  return { store, shown: mount(UploadBar, { global, props: { task: store.getLastUploadTask! } }) }
}

test.each([
  [0.999, '99%'],
  [0, '0%'],
  [NaN, '0%'],
  [1, '100%'],
])('a progress of %d reads %s', async (progress, percent) => {
  const { shown } = await bar({ progress })
  expect(shown.text()).toBe(`发布中，请勿离开Veltorix...${percent}`)
})

test('a failed publication can be dropped', async () => {
  const { store, shown } = await bar({ error: new Error() })
  await shown
    .findAll('button')
    .find(button => button.text() === '关闭')!
    .trigger('click')
  expect(store.getLastUploadTask).toBeUndefined()
})

test.each([
  ['post', '/pagesPost/releasePage?taskId=7'],
  ['wenda', '/pagesPost/qaPage?taskId=7'],
  ['club', undefined],
])('a failed %s opens again in its editor', async (type, address) => {
  const { shown } = await bar({ type, error: new Error() })
  await shown
    .findAll('button')
    .find(button => button.text() === '重新发布')!
    .trigger('click')
  await settled()
  expect(openUrls()[1]).toBe(address)
})
