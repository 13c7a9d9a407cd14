import { expect, test } from 'vitest'
import type { RedPacketType } from '@/api/redPacket'
import { amountFault, amountRules, formFault, quantityFault, totalOf, withoutLeadingZeros } from './packetRules'

test.each([
  ['V', '', undefined],
  ['V', '0', '金额不能为0'],
  ['V', '-3', '金额不能为0'],
  ['V', '1.5', undefined],
  ['V', '1.25', '只允许一位小数'],
  ['V', '1e3', '只允许一位小数'],
  ['CASH', '1.25', undefined],
  ['CASH', '1.005', '请输入正确金额'],
  ['CASH', '1.', '请输入正确金额'],
] as const)('%s: an amount of "%s"', (currency, text, fault) =>
  expect(amountFault(text, amountRules[currency])).toBe(fault),
)

test.each([
  ['', undefined],
  ['0', '红包个数不能小于1'],
  ['1.5', '请输入正确个数'],
  ['x', '请输入正确个数'],
  ['20', undefined],
])('a count of "%s"', (text, fault) => expect(quantityFault(text)).toBe(fault))

test.each([
  ['007', '7'],
  ['0.5', '0.5'],
  ['00', '00'],
])('"%s" becomes "%s"', (typed, text) => expect(withoutLeadingZeros(typed)).toBe(text))

test.each<['V' | 'CASH', RedPacketType, string, string, total: string, fault?: string]>([
  ['V', 'PT', '2.5', '3', '7.5'],
  ['V', 'PT', '0.1', '3', '0.3'],
  ['CASH', 'PT', '0.5', '3', '1.50'],
  ['V', 'PT', '2.5', '', '0.0', '请输入红包个数'],
  ['V', 'PT', '', '3', '0.0', '请输入红包金额'],
  ['V', 'PT', '2000', '3', '6000.0', '红包金额最高5000'],
  ['CASH', 'PT', '200.5', '2', '401.00', '红包金额最高400'],
  ['V', 'SQ', '5000', '5', '5000'],
  ['CASH', 'SQ', '400', '5', '400'],
  ['CASH', 'SQ', '400.5', '5', '400.5', '红包金额最高400'],
  ['V', 'SQ', '5', '', '5', '红包个数不能小于1'],
  ['V', 'GR', '6.6', '', '6.6'],
  ['V', 'GR', '', '', '0.0', '请输入红包金额'],
])('%s %s: %s × "%s" is %s', (currency, redpackType, inputValue, quantity, total, fault) => {
  const form = { redpackType, inputValue, quantity }
  expect([totalOf(form, amountRules[currency]), formFault(form, amountRules[currency])]).toEqual([total, fault])
})
