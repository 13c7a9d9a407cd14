import type { GamerIdentityStatus, Scene } from '@/api/authApply'
import type { GamerType } from '@/api/myInfo'

/** What a button of the contract page does: start a scene, or one of the page's other operations. */
export type Operation = Scene | 'rejection' | 'wait' | 'guide' | 'barred'

/** Without an operation it is grey and takes no taps. */
export interface Control {
  text: string
  operation?: Operation
}

export const assistant: Control = { text: '添加小助手', operation: 'guide' }
const rejected: Control = { text: '未通过', operation: 'rejection' }

/** The button of the third unlock step, on the tab of this gamer type. */
export function unlockControl(tab: GamerType, { type, status }: GamerIdentityStatus): Control | undefined {
  const scene = tab === 'GR' ? 'GR_DL_VX' : 'GL_DL'
  if (type === scene && status) {
    if (status === 'APPLY') return { text: '审核中' }
    return status === 'FAIL' ? rejected : undefined
  }
  if (tab === 'GL') return { text: '去提交', operation: scene }
  return { text: '去解锁', operation: type === 'GR_DL_DW' && status === 'APPLY' ? undefined : scene }
}

/** The button below a PRO's contract benefits. */
export function contractControl(identity: GamerIdentityStatus): Control | undefined {
  const { isSign, gamerType, type } = identity
  const isIndividual = gamerType === 'GR'
  const esignStatus = isIndividual ? identity.esignInfo?.esignStatus : undefined
  if (isIndividual && identity.isDisableSign) return { text: '禁止签约', operation: 'barred' }
  if (esignStatus === 'PENDING') return { text: '激活权益', operation: 'wait' }
  if (isSign && esignStatus === 'NEED_RESIGN') return { text: '重新激活', operation: 'GR_QY' }
  if (isSign) return assistant
  if (isIndividual) return esignStatus === 'INIT_START' ? { text: '激活权益', operation: 'GR_QY' } : undefined
  switch (type && identity.status) {
    case 'APPLY':
      return { text: '审核中--激活中' }
    case 'FAIL':
      return rejected
    case 'ACTIVATING':
      return { text: '权益激活中' }
    default:
      return { text: '激活权益', operation: 'GL_QY' }
  }
}
