import { expect, it } from 'vitest'
import { dateTimeText } from './dateTimeWheels'
import { readForm, type OrderForm } from './orderForm'

const complete: OrderForm = {
  buyGamerId: '7',
  skillsrvZoneId: '451',
  serviceItem: '陪玩',
  serviceRequire: '跑图',
  serviceStartDt: '2025-03-09 08:05:00',
  serviceEndDt: '2025-03-09 09:05:00',
  price: '12.5',
}

it.each<[Partial<OrderForm>, string | OrderForm]>([
  [{}, complete],
  [{ buyGamerId: undefined, skillsrvZoneId: undefined }, '玩家信息错误'],
  [{ serviceRequire: ' \n', price: '' }, '请输入服务要求'],
  [{ price: '' }, '请输入价格'],
  [{ price: '0.00' }, '价格不得小于等于零'],
  [{ price: '12.345' }, '请输入正确价格~'],
  [{ price: '1e3' }, '请输入正确价格~'],
])('reads the form with %o', (changed, result) => expect(readForm({ ...complete, ...changed })).toEqual(result))

it.each([
  [[2025, 3, 9, 0, 5], '2025-03-09 00:05:00'],
  [[2025, 2, 31, 23, 59], '2025-02-28 23:59:00'],
])('writes the wheels %j as %s', (position, text) => expect(dateTimeText(position)).toBe(text))
