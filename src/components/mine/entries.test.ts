import { expect, test } from 'vitest'
import { acceptStrip, mainEntries, orderBadge } from './entries'

test.each([
  [[3, 0, '2', 0], 5],
  [[60, 50, 0, 0], 99],
  [[3, 1, 2], 0],
])(
  'the counts %j give the badge %d',
  ([c2cOrderNum, srvOrderNum, c2cOrderAcceptOrderNum, srvOrderAcceptOrderNum], badge) => {
    expect(orderBadge({ c2cOrderNum, srvOrderNum, c2cOrderAcceptOrderNum, srvOrderAcceptOrderNum })).toBe(badge)
  },
)

const settings = '/pagesMy/acceptOrderSet/acceptOrderSet'

test.each<[Parameters<typeof acceptStrip>[0], string | undefined, ReturnType<typeof acceptStrip>]>([
  [{ gamerType: 'GR' }, '/pagesMy/myApplyService', undefined],
  [{ isSign: true, acceptStatus: 'CLOSED' }, settings, { to: settings, under: '服务' }],
  [
    { isSign: true, acceptStatus: 'IN_PROGRESS' },
    settings,
    { to: '/pagesStdsrvOrder/index?tab=provider', under: '订单' },
  ],
  [{ isSign: true, acceptStatus: 'IN_PROGRESS', gamerType: 'GL' }, undefined, undefined],
])('the service entry and the strip of %j', (role, service, strip) => {
  expect(mainEntries(role, 0, false).find(({ caption }) => caption === '服务')?.to).toBe(service)
  expect(acceptStrip(role)).toEqual(strip)
})

test('an app store reviewer sees no coupons', () => {
  expect(mainEntries({}, 0, true).map(({ caption }) => caption)).toEqual(['钱包', '任务', '订单', '服务'])
})
