import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { openPage } from '../../tests/inPage'
import myTask from './myTask.vue'

test('lifting one filter applies nothing that is only marked for the other', async () => {
  const { global } = await openPage('/pagesMy/myTask')
  const lists = {
    questCategoryList: [{ categoryId: '1', name: '日常' }],
    gameList: [{ gameId: 'a', name: '山海行纪' }],
  }
  const post = vi.spyOn(http, 'post')
  post.mockImplementation((async (path: string) => ({ data: path.endsWith('RewardList') ? lists : [] })) as never)
  const page = mount(myTask, { global })
  await flushPromises()

  await page.get('img[alt=筛选]').trigger('click')
  for (const name of ['日常', '确定', '山海行纪']) {
    ;[...document.querySelectorAll('button')].find(button => button.textContent?.trim() === name)!.click()
    await flushPromises()
  }
  await page.get('.applied-chip').trigger('click')
  await flushPromises()
  expect(post.mock.lastCall?.[1]).toMatchObject({ status: 'INPROG', categoryId: '', gameId: '' })
})
