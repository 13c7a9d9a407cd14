import type { ButlerOrderCreateRequest, ServiceItem } from '@/api/customizedOrder'
import { money } from '@/utils/money'
import { tool } from '@/utils/tool'

export const SERVICE_ITEMS: ServiceItem[] = ['陪玩', '代练', '组队', '雇佣']

export type OrderForm = Partial<ButlerOrderCreateRequest> & { serviceRequire: string; price: string }

export function priceFault(price: string) {
  if (!tool.isPrice(price)) return '请输入正确价格~'
  return money(price).eq(0) ? '价格不得小于等于零' : undefined
}

/** The request, or the message for the first field that is wrong. */
export function readForm(form: OrderForm): ButlerOrderCreateRequest | string {
  const { buyGamerId, skillsrvZoneId, serviceItem, serviceRequire, serviceStartDt, serviceEndDt, price } = form
  if (!buyGamerId) return '玩家信息错误'
  if (skillsrvZoneId === undefined) return '请选择服务专区'
  if (!serviceItem) return '请选择服务项目'
  if (!serviceRequire.trim()) return '请输入服务要求'
  if (!serviceStartDt) return '请选择服务开始时间'
  if (!serviceEndDt) return '请选择服务结束时间'
  if (!price) return '请输入价格'
  return (
    priceFault(price) ?? {
      buyGamerId,
      skillsrvZoneId,
      serviceItem,
      serviceRequire,
      serviceStartDt,
      serviceEndDt,
      price,
    }
  )
}
