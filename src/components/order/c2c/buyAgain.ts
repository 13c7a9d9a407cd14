import { inject, provide, type InjectionKey, type Ref } from 'vue'

const openBuyC2csrvPopupKey: InjectionKey<(skuId: string) => void> = Symbol('openBuyC2csrvPopup')

/** A page with C2C orders hands over its `BuyC2cSrv`, which "再来一单" then opens. */
export const provideBuyAgain = (sheet: Readonly<Ref<{ showBuy(skuId: string): void } | null>>) =>
  provide(openBuyC2csrvPopupKey, skuId => sheet.value?.showBuy(skuId))

export const useBuyAgain = () => inject(openBuyC2csrvPopupKey, undefined)
