import type { WithdrawalDetail } from '@/api/withdrawal'
import { link } from '@/utils/navigation/link'
import { yuan } from '../records/texts'

/** The rows of a withdrawal's detail, by its status. */
export function withdrawalFacts(
  record: WithdrawalDetail,
): { title: string; value: string; note?: string; to?: string }[] {
  const { status, thdActualTransfer, netArrivalAmount } = record
  const tax = { value: yuan(record.taxTotalAmount), to: link('/pagesWallet/taxDetail', { id: record.withdrawId }) }
  const applied = { title: '申请时间', value: record.createDt }

  switch (status) {
    case 'PROC':
      return [{ title: '预估税金', ...tax }, { title: '预估到账', value: yuan(netArrivalAmount) }, applied]
    case 'SUCC':
      return [
        { title: '预估扣除税金', ...tax },
        {
          title: '实际扣除税金',
          value: yuan(record.thdActualTax),
          note: '实际扣除税金明细，请登录国家税务总局旗下《个人所得税APP》查看',
        },
        { title: '实际到账', value: yuan(Number(thdActualTransfer) ? thdActualTransfer : netArrivalAmount) },
        applied,
      ]
    case 'FAIL':
      return [applied, { title: '失败原因', value: record.failReason || '打款失败，请重新提现联系客服' }]
    default:
      return [applied]
  }
}
