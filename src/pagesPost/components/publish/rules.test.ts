import { expect, test } from 'vitest'
import type { PostRedPacketSetting } from '@/api/post'
import { redpackDisplayValue, settingFault } from './redPacketSetting'
import { findVideoLink } from './videoLink'

const setting = (fields: Partial<PostRedPacketSetting>): PostRedPacketSetting => ({
  type: 'SQ',
  unitAmount: '',
  totalAmount: '10',
  quantity: '3',
  receiveType: 'PL',
  ...fields,
})

test.each<[Partial<PostRedPacketSetting>, string | undefined]>([
  [{}, undefined],
  [{ type: 'PT' }, '请填写红包金额'],
  [{ totalAmount: 'abc', quantity: '' }, '请填写红包个数'],
  [{ totalAmount: 'abc' }, '请输入正确金额'],
  [{ totalAmount: '10.555' }, '请输入正确金额'],
  [{ totalAmount: '0.00' }, '金额不能为0'],
  [{ quantity: '01' }, '请输入正确个数'],
  [{ quantity: '1.5' }, '请输入正确个数'],
])('a red packet of %j: %s', (fields, fault) => expect(settingFault(setting(fields))).toBe(fault))

test('the chip shows the exact total', () => {
  expect(redpackDisplayValue(setting({ type: 'PT', unitAmount: '2.1' }))).toBe('普通红包：6.3V币')
  expect(redpackDisplayValue(setting({}))).toBe('拼手气红包：10V币')
})

test.each([
  ['【三分钟通关】 https://b23.tv/aB3x_9 复制打开', 'https://b23.tv/aB3x_9'],
  ['【Mr.Right 的 v2.beta】HTTPS://B23.TV/abc', 'HTTPS://B23.TV/abc'],
  ['看www.bilibili.com/video/BV1?p=2&t=5#reply吧', 'www.bilibili.com/video/BV1?p=2&t=5#reply'],
  ['10.0.0.1:8080/v', '10.0.0.1:8080/v'],
  ['没有链接', undefined],
])('the link in "%s"', (text, address) => expect(findVideoLink(text)).toBe(address))
