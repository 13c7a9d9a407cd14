import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { device } from '@shell/device'
import { openPage } from '../../../../tests/inPage'
import { http } from '@/utils/network/http'
import CardOrderForm from './CardOrderForm.vue'

vi.mock('@/utils/chat/imUtil')
const { platform, appPlatform } = device
afterEach(() => {
  Object.assign(device, { platform, appPlatform })
  vi.restoreAllMocks()
})

const role = { gameLogo: 'logo', gameName: '山海', roleId: '9', roleName: '阿柚', serverId: 's1', serverName: '一区' }
const card = (mvDefaultServerRole?: object) => ({
  cardId: 1, // the server may send ids as numbers
  cardTiers: [{ cardTierId: 2, tierName: '月卡', price: 9.9 }],
  mvDefaultServerRole,
})

it.each<[string, object | undefined, 'ios' | undefined, string[], string]>([
  ['creates the order', role, undefined, ['/benefitCard/order/create'], ''],
  ['refers to the website in the iOS app', role, 'ios', [], '该商品仅限Veltorix手机端官网'],
  ['asks for a role first', undefined, undefined, [], '选择游戏角色'],
])('on an iPhone, the pay button %s, once', async (_name, saved, on, paths, shown) => {
  const { frame, global } = await openPage()
  Object.assign(device, { platform: 'ios', appPlatform: on })
  vi.spyOn(http, 'get').mockImplementation((async (path: string) => ({
    data: path.includes('getMvRole') ? [role] : path.includes('getCardsOfGame') ? [card(saved)] : undefined,
  })) as never)
  const post = vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ', message: '' } as never)
  const form = mount(CardOrderForm, { global, props: { gameId: '7', cardId: '1', cardTierId: '2' } })
  await flushPromises()
  expect(form.text()).toContain('¥9.90')

  const pay = form.findAll('button').at(-1)!
  void pay.trigger('click')
  void pay.trigger('click')
  await flushPromises()
  expect(post.mock.calls.map(([path]) => path)).toEqual(paths)
  if (shown) await vi.waitFor(() => expect(frame.textContent).toContain(shown))
  if (!paths.length) return
  const codes = ['gameName', 'roleId', 'roleName', 'serverId', 'serverName']
  expect(post.mock.calls[0]![1]).toEqual({
    benefitCardTierId: 2,
    payAmount: 9.9,
    inputJson: codes.map(code => ({ code, value: role[code as 'roleId'] })),
    remark: '',
    scene: 'APP',
    payType: 'WX',
  })
})
