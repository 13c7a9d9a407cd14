import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import * as pages from '@shell/pages'
import type { ServiceNotify } from '@/api/inbox'
import { imUtil } from '@/utils/chat/imUtil'
import { http } from '@/utils/network/http'
import { inScope } from '../../../../tests/inScope'
import { useNotifications } from './useNotifications'

vi.mock('@/utils/chat/imUtil')

const notify = (notifyId: string, fields: Partial<ServiceNotify>): ServiceNotify => ({
  notifyId,
  customId: notifyId,
  notifyType: 'group',
  notifyDt: '',
  title: '',
  content: '',
  isNotify: false,
  ...fields,
})

/** Every request waits; `respond` answers the waiting ones with this word in their path, the latest first. */
async function open() {
  const waiting = new Set<{ path: string; input?: object; resolve: (response: object) => void }>()
  vi.spyOn(http, 'get').mockImplementation(
    ((path: string, input?: object) => new Promise(resolve => waiting.add({ path, input, resolve }))) as never,
  )
  async function respond(word: string, dataFor: (input?: object) => unknown) {
    for (const request of [...waiting].reverse().filter(({ path }) => path.includes(word))) {
      waiting.delete(request)
      request.resolve({ data: dataFor(request.input) })
      await flushPromises()
    }
  }
  return { respond, ...(await inScope(useNotifications)).result }
}

it('lowers the counts once for an unread notification, and never below 0', async () => {
  const { respond, points, goPath } = await open()
  await respond('UnRead', () => ({ allRedPoint: 5, qvpRedPoint: 2, walletRedPoint: 0 }))
  const qvp = notify('1', { notifyType: 'qvp' })
  for (const tapped of [qvp, qvp, notify('2', { notifyType: 'wallet' })]) goPath(tapped)
  expect(points.data).toEqual({ allRedPoint: 3, qvpRedPoint: 1, walletRedPoint: 0 })
})

it('shows the join request that was tapped last, whichever response comes last', async () => {
  const { respond, popupData, goPath } = await open()
  for (const id of ['1', '2']) goPath(notify(id, { url: 'apply_join_group' }))
  await respond('JoinApply', input => input)
  expect(popupData.value).toEqual({ customId: '2' })
})

it('opens no group chat for a response that came after the user had left', async () => {
  const { respond, goPath } = await open()
  goPath(notify('1', { url: 'apply_join_group_pass' }))
  await pages.navigateTo({ url: '/above' })
  await respond('isMember', () => true)
  await pages.navigateBack()
  await flushPromises()
  expect(imUtil.openChatGroup).not.toHaveBeenCalled()
})
