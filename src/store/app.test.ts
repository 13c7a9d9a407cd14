import { expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { openPage } from '../../tests/inPage'
import { useAppStore } from './app'

it('does not let a slow response undo a counter that was pushed meanwhile', async () => {
  await openPage()
  const store = useAppStore()
  store.setLoginToken('token')
  let onServer = { ...store.redNumInfo }
  vi.spyOn(http, 'get').mockImplementation((async () => ({ data: onServer })) as never)

  const loaded = store.getRedNum()
  onServer = { ...onServer, newFansNumber: 1 }
  store.setRedNum(onServer)
  await loaded
  expect(store.redNumInfo.newFansNumber).toBe(1)
})
