import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { SkillsrvApplyZone } from '@/api/skillsrvApply'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { openPage } from '../../../../tests/inPage'
import { useZoneChoice } from './useZoneChoice'

const met = { tel: '13800000002', isSmrz: true, isSign: true }
const refusal = (reason: string) => ({ code: `SkillsrvController.applySkillsrv.${reason}`, message: '不行' })

test.each<[outcome: string, zone: Partial<SkillsrvApplyZone>, identity?: object, refused?: object]>([
  ['/pagesMy/service/checkMold?zoneId=451', {}, met],
  ['/pagesMy/service/front', { auditStatus: 'PENDING' }, { ...met, tel: '' }],
  ['/pagesMy/service/front', { operator: '腾讯' }, { ...met, isSmrz: false }],
  ['/pagesMy/service/front?needDw=1', { operator: '腾讯' }, met],
  ['请耐心等待审核', { auditStatus: 'PENDING' }, met, refusal('notQualified')],
  ['dialog', {}, met, refusal('notQualified')],
  ['最多只能申请三个游戏服务', {}, met, refusal('skillsrvQualsIsFull')],
  ['网络异常！', {}, undefined],
])('a tap on a zone ends in %s', async (outcome, zone, identity, refused) => {
  const { global } = await openPage()
  vi.spyOn(http, 'post').mockImplementation((async (path: string) => {
    if (path.includes('checkApply')) return refused ? Promise.reject(refused) : {}
    return identity ? { data: identity } : Promise.reject({ code: 'device_no_network', message: '网络异常！' })
  }) as never)
  const outcomes: unknown[] = []
  vi.spyOn(router, 'navigateTo').mockImplementation(url => void outcomes.push(url))
  vi.spyOn(view, 'showToast').mockImplementation(async text => void outcomes.push(text))
  const { vm } = mount(defineComponent({ setup: () => useZoneChoice(), render: () => null }), { global })

  const tapped = { zoneId: '451', zoneName: '', logoImg: '', showRemind: false, operator: '', ...zone }
  void vm.choose(tapped)
  void vm.choose(tapped)
  await flushPromises()
  expect(vm.unableShow ? ['dialog', ...outcomes] : outcomes).toEqual([outcome])
})
