import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { MvGiftbag, MvMemberInfo, MvMemberLevel, MvPrivilege } from '@/api/member'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { router } from '@/utils/navigation/routerUtil'
import { gate } from '../../tests/gate'
import { openPage } from '../../tests/inPage'
import { inScope } from '../../tests/inScope'
import TimeLine from './components/gifts/TimeLine.vue'
import { levelProgress } from './components/home/levelProgress'
import { usePrivilege } from './components/home/usePrivilege'
import MemberGift from './memberGift.vue'
import MemberIndex from './memberIndex.vue'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/mixins/basics', async original => ({
  ...(await original<object>()),
  isLogin: { value: true },
  isLoginGo: () => true,
}))
afterEach(() => vi.restoreAllMocks())

const answer = (replies: Record<string, (input: never) => unknown>) =>
  vi
    .spyOn(http, 'get')
    .mockImplementation((async (path: string, input: never) => ({ data: await replies[path]!(input) })) as never)

const equal: MvMemberLevel = { memberLevel: 'V1', lockStatus: 'EQUAL', highLevel: 'V2' }
it.each<[MvMemberLevel, MvMemberInfo | undefined, boolean, [string, number] | undefined]>([
  [equal, { totalGrw: 300, grwRequired: 1000 }, false, ['还差700成长值升级至V2', 30]],
  [equal, { totalGrw: 1200, grwRequired: 1000 }, false, ['还差0成长值升级至V2', 100]],
  [equal, { totalGrw: 0, grwRequired: 0 }, false, ['还差0成长值升级至V2', 0]],
  [equal, undefined, false, undefined],
  [equal, undefined, true, ['您已达到最高等级', 100]],
  [{ ...equal, lockStatus: 'MAX' }, undefined, true, ['升级后即可解锁该等级特权', 0]],
  [{ ...equal, lockStatus: 'LESS', privilegeNum: 4 }, undefined, false, ['已解锁该等级的4项特权', 100]],
])('the progress of %o for %o', (level, info, isTop, shown) => {
  expect(levelProgress(level, info, isTop)).toEqual(shown && { caption: shown[0], percent: shown[1] })
})

it.each([
  ['', 'V1'],
  ['?memberLv=M1', 'V1'],
  ['?memberLv=nobody', 'V1'],
  ['?memberLv=V2', 'V2'],
  ['?memberLv=V5', 'V3'],
])('a link with "%s" shows a member of V1 the card of %s', async (query, shown) => {
  const { global } = await openPage(`/pagesMvMember/memberIndex${query}`)
  answer({
    '/morvane/member/getMyMemberInfo': () => ({ memberLv: 'V1' }),
    '/morvane/member/getLevels': () => ['M1', 'M2', 'V1', 'V2', 'V3'].map(memberLevel => ({ ...equal, memberLevel })),
  })
  const wrapper = mount(MemberIndex, { global })
  await flushPromises()
  expect(wrapper.get('[role=tab][aria-selected=true]').text()).toBe(shown)
})

it.each([
  ['SRV', 'pagesMy/coupon', '/pagesMy/coupon'],
  ['SRV', 'https://a.example/b', 'https://a.example/b'],
  ['GIFT', 'pagesMvMember/memberGift', '/pagesMvMember/memberGift?gameId=12'],
  ['GIFT', '/pagesMvMember/memberGift?from=a', '/pagesMvMember/memberGift?from=a&gameId=12'],
])('a privilege of type %s that names %s opens %s', async (type, jumpUrl, opened) => {
  const go = vi.spyOn(router, 'navigateTo').mockReturnValue()
  answer({ '/morvane/getAllEnableGames': () => [{ gameId: 12, name: '游戏' }] })
  const { result } = await inScope(usePrivilege)
  result.run({ type, jumpUrl } as MvPrivilege)
  await flushPromises()
  if (result.showGameList) result.check(result.gameList[0]!)
  expect(go.mock.calls).toEqual([[opened]])
})

it('an account without a binding is led to it, and reads again once it is bound', async () => {
  const { global } = await openPage('/pagesMvMember/memberGift?gameId=1')
  const go = vi.spyOn(router, 'navigateTo').mockReturnValue()
  vi.spyOn(http, 'get')
    .mockRejectedValueOnce({ code: 'mv_bind_require', message: '请先绑定' })
    .mockResolvedValue({ data: { exclusiveGiftbags: [bag('礼包')] } } as never)
  const wrapper = mount(MemberGift, { global })
  await flushPromises()
  await wrapper.get('.empty-view button').trigger('click')
  expect(go).toHaveBeenCalledWith('/pagesMvMember/bind')
  bus.emit('member:bound')
  await flushPromises()
  expect(wrapper.text()).toContain('礼包立即领取')
})

const bag = (giftbagName: string, isClaim = true): MvGiftbag => ({
  giftbagId: giftbagName,
  giftbagName,
  isClaim,
  giftbagItems: [],
})

it('the time line names each day, and stays on the last one after a whole series', async () => {
  const { global } = await openPage()
  const wrapper = mount(TimeLine, { global, props: { active: 2, data: [bag('1', false), bag('2'), bag('3', false)] } })
  const button = () => wrapper.get('.card-button')
  const seen = []
  for (const day of wrapper.findAll('[role=tab]')) {
    await day.trigger('click')
    seen.push([button().text(), button().attributes('disabled') === undefined])
  }
  expect(seen).toEqual([
    ['已领取', false],
    ['立即领取', true],
    ['待领取', false],
  ])
  const later = mount(TimeLine, { global, props: { active: 9, data: [bag('1'), bag('2')] } })
  expect(later.get('[aria-selected=true]').text()).toContain('2')
})

it('after a change of game, only the gift bags of the new one can be claimed', async () => {
  const { global } = await openPage('/pagesMvMember/memberGift?gameId=1')
  const slow = gate()
  const games = ['1', '2', '3'].map(gameId => ({ gameId, name: `游戏${gameId}`, roleId: 'r', roleName: '角色' }))
  answer({
    '/morvane/member/getMemberPrivilegesOfGame/:gameId': async ({ gameId }: { gameId: string }) => {
      if (gameId === '2') await slow.until
      return { games, exclusiveGiftbags: [bag(`礼包${gameId}`)] }
    },
  })
  const wrapper = mount(MemberGift, { global })
  await flushPromises()
  const header = wrapper.getComponent({ name: 'MvGame' })
  expect(wrapper.text()).toContain('礼包1')
  header.vm.$emit('gameChange', games[1])
  await flushPromises()
  expect(wrapper.text()).toContain('游戏2')
  expect(wrapper.text()).not.toContain('礼包1')
  header.vm.$emit('gameChange', games[2])
  await flushPromises()
  slow.release()
  await flushPromises()
  expect(wrapper.text()).toContain('礼包3')
  expect(wrapper.text()).not.toContain('礼包2')
})
