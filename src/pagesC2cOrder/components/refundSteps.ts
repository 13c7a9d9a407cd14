import type { C2cOrder } from '@/api/c2cOrder'
import { C2C_CANCEL_REASON } from '@/components/order/c2c/c2cOrderConstants'
import { splitList } from '@/utils/text'

export type AfterSale = Pick<C2cOrder, 'payAmount' | 'refundInfo' | 'refundSourceScene'>

interface AfterSaleCard {
  title: string
  rows: [title: string, value: string][]
  images: string[]
}

/** A row without a value is left out, unless it is named in `always`. */
function card(
  title: string,
  cells: Record<string, string | undefined>,
  { images = '', always = '' } = {},
): AfterSaleCard {
  const rows = Object.entries(cells).filter(([name, value]) => value || name === always)
  return { title, rows: rows.map(([name, value]) => [name, value ?? '']), images: splitList(images) }
}

/** The steps of a refund, newest first: decision, appeal, refusal, request. */
export function refundSteps({ payAmount, refundInfo: info, refundSourceScene }: AfterSale): AfterSaleCard[] {
  const cards: AfterSaleCard[] = []
  if (info?.appealOpDt) {
    const title = info.appealResult === 'SUPPORT_BUYER' ? '客服同意退款' : '客服拒绝退款'
    cards.push(card(title, { 原因: info.appealOpReasonDesc, 时间: info.appealOpDt }))
  }
  if (info?.appealDt) {
    const cells = { 申诉原因: info.appealReason, 申诉说明: info.appealReasonDesc, 申诉时间: info.appealDt }
    cards.push(card('用户发起申诉', cells, { images: info.appealImg }))
  }
  if (info?.rejectDt) {
    const cells = { 拒绝原因: info.rejectReason, 拒绝说明: info.rejectReasonDesc }
    cards.push(card('vazUZE拒绝退款', cells, { images: info.rejectImg, always: '拒绝原因' }))
  }
  if (info || refundSourceScene) {
    const cells = {
      退款原因: info ? info.refundReason : refundSourceScene && C2C_CANCEL_REASON[refundSourceScene],
      退款金额: `${payAmount}币`,
      退款说明: info?.refundReasonDesc,
      申请时间: info?.createDt,
      退款时间: info?.refundDt,
    }
    cards.push(card('退款信息', cells))
  }
  return cards
}
