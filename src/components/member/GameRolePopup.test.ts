import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { Picker } from 'vant'
import { afterEach, expect, it, vi } from 'vitest'
import { modals } from '@shell/dialogs'
import type { MvGameRole } from '@/api/member'
import { http } from '@/utils/network/http'
import { openPage } from '../../../tests/inPage'
import GameRolePopup from './GameRolePopup.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const rolesOf: Record<string, string[]> = { large: ['甲', '乙', '丙'], small: ['丁'], none: [] }
const role = (roleName: string) => ({ roleId: roleName, roleName, serverName: '一区' }) as MvGameRole

async function open(props: { currentRoleId?: string } = {}) {
  const { frame, global } = await openPage()
  vi.spyOn(http, 'get').mockImplementation((async (_path: string, { gameId }: { gameId: string }) => ({
    data: rolesOf[gameId]!.map(role),
  })) as never)
  const save = vi.fn<(role: MvGameRole, gameId: string) => Promise<unknown>>(() => Promise.resolve())
  const wrapper = mount(GameRolePopup, { global, props: { save, ...props } })
  const sheet = new DOMWrapper(frame)
  const isOpen = () => sheet.find('.van-popup:not([inert])').exists()
  async function choose(gameId: string) {
    await wrapper.vm.choose(gameId)
    await flushPromises()
  }
  async function confirm(times = 1) {
    for (; times; times--) void sheet.get('.vk-btn').trigger('click')
    await flushPromises()
  }
  const turnTo = async (index: number) => {
    wrapper.getComponent(Picker).vm.$emit('update:modelValue', [index])
    await flushPromises()
  }
  return { wrapper, save, choose, confirm, turnTo, isOpen }
}

it('saves the chosen role once, and never one past a shorter list', async () => {
  const { wrapper, save, choose, confirm, turnTo, isOpen } = await open()
  await choose('large')
  await turnTo(2)
  await confirm(2)
  expect(save.mock.calls).toEqual([[role('丙'), 'large']])
  expect([isOpen(), wrapper.emitted('saved')]).toEqual([false, [[role('丙'), 'large']]])
  await choose('small')
  await confirm()
  expect(save).toHaveBeenLastCalledWith(role('丁'), 'small')
})

it('stays open after a failed save; the current role needs none', async () => {
  const { wrapper, save, choose, confirm, isOpen } = await open({ currentRoleId: '丁' })
  save.mockRejectedValueOnce({ code: 'refused', message: '不行' })
  await choose('large')
  await confirm()
  expect([isOpen(), wrapper.emitted('saved')]).toEqual([true, undefined])
  await choose('small')
  await confirm()
  expect([isOpen(), save.mock.calls.length]).toEqual([false, 1])
})

it('says that a game has no roles', async () => {
  const { choose, isOpen } = await open()
  await choose('none')
  expect([isOpen(), modals.at(-1)?.content]).toEqual([false, '当前账号在所选游戏还未创建游戏角色'])
})
