import type { C2cSkuConfig, C2cSkuTemplate } from '@/api/c2cSrvconf'

/** For tests: a template of 12.5 coins. With a `setting` it is on sale, by default at 80%. */
export const template = (skuTemplateId: string, setting?: Partial<C2cSkuConfig>): C2cSkuTemplate => ({
  skuTemplateId,
  name: `服务${skuTemplateId}`,
  srvImg: '',
  priceBase: 12.5,
  priceLevel: 1,
  isEnable: !!setting,
  customDiscountRateMin: 60,
  customDiscountRateMax: 100,
  firstOrderDiscountRateMin: 30,
  firstOrderDiscountRateMax: 90,
  srvC2cSku: setting && {
    skuTemplateId,
    isEnable: true,
    customDiscountRate: 80,
    price: 10,
    isUseFirstOrderDiscount: false,
    firstOrderDiscountRate: '',
    firstOrderPrice: 12.5,
    isRecommend: !!setting.sort,
    sort: '',
    priceLevel: 1,
    ...setting,
  },
})
