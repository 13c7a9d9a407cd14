import { expect, it } from 'vitest'
import type { GamerIdentityStatus } from '@/api/authApply'
import type { EsignStatus } from '@/api/esign'
import { contractControl, unlockControl, type Control } from './controls'

type Fields = Partial<GamerIdentityStatus>
const shown = (control?: Control) => control && `${control.text} → ${control.operation ?? 'grey'}`

it.each<['GR' | 'GL', Fields, string | undefined]>([
  ['GR', { type: 'GR_DL_VX', status: 'APPLY' }, '审核中 → grey'],
  ['GR', { type: 'GR_DL_VX', status: 'PASS' }, undefined],
  ['GR', { type: 'GR_DL_DW', status: 'APPLY' }, '去解锁 → grey'],
  ['GR', { type: 'GR_DL_DW', status: 'FAIL' }, '去解锁 → GR_DL_VX'],
  ['GL', { type: 'GL_DL', status: 'FAIL' }, '未通过 → rejection'],
  ['GL', { type: 'GR_DL_VX', status: 'FAIL' }, '去提交 → GL_DL'],
])('the third step of %s with %o: %s', (tab, fields, control) => {
  expect(shown(unlockControl(tab, { isQvp: false, isSign: false, ...fields }))).toBe(control)
})

const individual = (esignStatus: EsignStatus, more?: Fields): Fields => ({
  gamerType: 'GR',
  esignInfo: { esignStatus },
  ...more,
})
const leader = (status?: Fields['status']): Fields => ({ gamerType: 'GL', type: status && 'GL_QY', status })

it.each<[Fields, string | undefined]>([
  [individual('NEED_RESIGN', { isSign: true, isDisableSign: true }), '禁止签约 → barred'],
  [individual('NEED_RESIGN', { isSign: true }), '重新激活 → GR_QY'],
  [individual('PENDING', { isSign: true }), '激活权益 → wait'],
  [individual('INIT_START', { isSign: true }), '添加小助手 → guide'],
  [individual('INIT_START'), '激活权益 → GR_QY'],
  [individual('FAIL'), undefined],
  [leader(), '激活权益 → GL_QY'],
  [leader('APPLY'), '审核中--激活中 → grey'],
  [leader('FAIL'), '未通过 → rejection'],
  [leader('ACTIVATING'), '权益激活中 → grey'],
])('the contract button with %o: %s', (fields, control) => {
  expect(shown(contractControl({ isQvp: true, isSign: false, ...fields }))).toBe(control)
})
