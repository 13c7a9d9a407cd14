import type { GamerProQuery } from '@/api/gamerPro'
import type { SkillsrvQuery } from '@/api/skillsrv'
import type { PriceBand, ServiceSort, StdsrvProductQuery } from '@/api/stdsrvProduct'

/** What the filter bars report with `filterSucc`. Each bar sends only its own keys, and only those that are set. */
export type ServiceFilterParams = GamerFilter | ZoneFilter | ProductFilter
export type GamerFilter = Pick<GamerProQuery, 'sort' | 'price' | 'gameId' | 'sex' | 'isRecommend' | 'city'>
export type ZoneFilter = Pick<StdsrvProductQuery, 'sort' | 'price' | 'zoneId' | 'gameId'>
export type ProductFilter = Pick<SkillsrvQuery, 'orderBy' | 'orderType' | 'searchKey' | 'zoneId'>

export interface FilterOption<Value> {
  label: string
  value: Value
}

/** An empty value is the default: "ZHPX" and "BXZ". */
export const sorts: FilterOption<ServiceSort | ''>[] = [
  { label: '综合排序', value: '' },
  { label: '高价优先', value: 'GJPX' },
  { label: '低价优先', value: 'DJPX' },
]
export const priceBands: FilterOption<PriceBand | ''>[] = [
  { label: '全部', value: '' },
  { label: '0-20 V币', value: '0-20' },
  { label: '21-50 V币', value: '21-50' },
  { label: '51-100 V币', value: '51-100' },
  { label: '100 V币以上', value: '100-S' },
]

export function withoutEmpty<Params extends ServiceFilterParams>(params: Params) {
  const set = { ...params }
  for (const key in set) if (!set[key]) delete set[key]
  return set
}

/** The product lists also want the sort as a field and a direction. */
export const withProductOrder = (filter: ZoneFilter): Omit<StdsrvProductQuery, 'pageNum'> => ({
  orderBy: filter.sort === 'ZHPX' ? '' : 'price',
  orderType: filter.sort === 'GJPX' ? 'DESC' : filter.sort === 'DJPX' ? 'ASC' : '',
  ...filter,
})
