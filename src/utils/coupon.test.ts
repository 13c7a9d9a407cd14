import { expect, test } from 'vitest'
import { batchScope, couponPrice, discountText, getType, getTypeTxt, walletScope } from './coupon'

test.each([
  [85, '8.5折'],
  [90, '9折'],
  [100, '10折'],
  [5, '0.5折'],
  [66.6, '6.66折'],
])('paying %d percent reads %s', (percent, text) => {
  expect(discountText(percent)).toBe(text)
})

test.each<[Parameters<typeof getTypeTxt>[0], string, string]>([
  [{ couponType: 'REDUCE', reduceAmount: 5, minAmount: 0, maxPreferentialPrice: 9 }, '满减券', '无门槛，立减5币'],
  [{ couponType: 'DISCOUNT', discount: 85, maxPreferentialPrice: 0 }, '折扣券', '无门槛，需支付订单金额85%'],
  [
    { couponType: 'DISCOUNT', discount: 85, minAmount: 20, maxPreferentialPrice: 9 },
    '折扣券',
    '满20币可用，需支付订单金额85%，最多抵扣9币',
  ],
  [{ couponType: 'FREE', minAmount: 20, maxPreferentialPrice: 50 }, '免单券', '满20币可用，下单立减，最多抵扣50币'],
  [{ couponType: 'FREE', minAmount: 0 }, '免单券', '无门槛，整单全免，抵扣金额无上限'],
  [undefined, '', ''],
])('name and rule of %o', (coupon, name, rule) => {
  expect([getType(coupon), getTypeTxt(coupon)]).toEqual([name, rule])
})

test.each([
  [0, 0],
  [null, 30],
  ['', 30],
])('a unit of 30 coins that costs %j with a coupon is offered for %i', (afterCouponPrice, offered) => {
  expect(couponPrice<unknown>(afterCouponPrice, 30)).toBe(offered)
})

type ScopeCase = [Parameters<typeof walletScope>[0], short: string, full?: string]
const [one, two] = [['甲'], ['甲', '乙']]

test.each<ScopeCase>([
  [{ useScope: 'CHANNEL', operatorList: two }, '限【甲】游戏可用'],
  [{ useScope: 'ZONE', skillsrvZoneName: one }, '限【甲】专区可用', '限【甲】可用'],
  [{ useScope: 'ZONE', skillsrvZoneName: two }, '限【甲等】专区可用', '限【甲,乙】可用'],
  [{ useScope: 'STD_ZONE', srvZoneName: two }, '限【甲】等专区可用', '限【甲,乙】可用'],
  [{ useScope: 'STD_ZONE' }, '限【指定专区】可用'],
  [{ useScope: 'SKILLSRV', skillsrvZoneName: one }, '限【特定服务可用】'],
  [{ useScope: 'STD_PROD' }, '限【特定服务】可用'],
  [{ useScope: 'C2C_GAME', scopeName: one }, '限【甲】游戏可用'],
  [{ useScope: 'C2C_GAMER', scopeName: two }, '限【甲】等vez可用', '限【甲】【乙】vez可用'],
  [{ useScope: 'C2C_PROD', scopeName: [] }, '【全服务通用】'],
  [undefined, '【全服务通用】'],
])('in the wallet, %j reads %s', (coupon, short, full = short) => {
  expect([walletScope(coupon), walletScope(coupon, true)]).toEqual([short, full])
})

test.each<ScopeCase>([
  [{ useScope: 'SKILLSRV', skillsrvZoneName: one }, '限【甲】专区部分服务可用'],
  [{ useScope: 'SKILLSRV', skillsrvZoneName: two }, '限【特定服务可用】'],
  [{ useScope: 'ZONE', skillsrvZoneName: one }, '限【甲】可用'],
  [{ skillsrvZoneName: two }, '限【指定专区】可用', '限【甲,乙】可用'],
  [{ useScope: 'ZONE' }, '【全服务通用】'],
])('on a batch page, %j reads %s', (coupon, short, full = short) => {
  expect([batchScope(coupon), batchScope(coupon, true)]).toEqual([short, full])
})
