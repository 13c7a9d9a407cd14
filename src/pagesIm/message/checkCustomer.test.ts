import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { navigateBack, navigateTo } from '@shell/pages'
import { imUtil } from '@/utils/chat/imUtil'
import { http } from '@/utils/network/http'
import { openPage } from '../../../tests/inPage'
import { gate } from '../../../tests/gate'
import CheckCustomer from './checkCustomer.vue'

vi.mock('@/utils/chat/imUtil')

test('an open consultation replaces the picker, not a page that covers it', async () => {
  const { global } = await openPage('/pagesIm/message/checkCustomer?gameId=1')
  const reply = gate()
  vi.spyOn(http, 'get').mockReturnValue(reply.until.then(() => ({ data: { proxyKfImAccount: 'butler' } })) as never)
  mount(CheckCustomer, { global })

  await navigateTo({ url: '/pagesIm/message/message' })
  reply.release()
  await flushPromises()
  expect(imUtil.openChat).not.toHaveBeenCalled()

  await navigateBack()
  await vi.waitFor(() => expect(imUtil.openChat).toHaveBeenCalledExactlyOnceWith('butler', true))
})
