import type { InjectionKey } from 'vue'

/** Provided by every page with C2C orders: opens its purchase sheet. */
export const openBuyC2csrvPopupKey: InjectionKey<(skuId: string) => void> = Symbol('openBuyC2csrvPopup')
