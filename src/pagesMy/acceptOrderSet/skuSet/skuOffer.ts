import type { C2cSkuConfig, C2cSkuTemplate } from '@/api/c2cSrvconf'
import { sameId } from '@/utils/sameId'

/** One game's templates, each with the seller's setting. Every change returns a new list. */
export type Offer = C2cSkuTemplate[]

export interface SlotHolder {
  skuTemplateId: string
  name: string
  sort: number
}

const SLOTS = [1, 2, 3, 4]
const NO_SLOT = { isRecommend: false, sort: '' } as const

const patched = (sku: C2cSkuTemplate, changes: Partial<C2cSkuConfig>): C2cSkuTemplate => ({
  ...sku,
  srvC2cSku: sku.srvC2cSku && { ...sku.srvC2cSku, ...changes },
})

/** The recommended SKUs, in slot order. */
export const slotHolders = (offer: Offer): SlotHolder[] =>
  offer
    .flatMap(({ skuTemplateId, name, isEnable, srvC2cSku: setting }) =>
      isEnable && setting?.isRecommend && setting.sort ? { skuTemplateId, name, sort: setting.sort } : [],
    )
    .sort((a, b) => a.sort - b.sort)

/** The lowest free slot, else the SKU's own. Undefined when others hold them all. */
export const slotFor = (skuTemplateId: string, holders: SlotHolder[]) =>
  SLOTS.find(slot => holders.every(({ sort }) => sort !== slot)) ??
  holders.find(holder => sameId(holder.skuTemplateId, skuTemplateId))?.sort

/** The SKU is offered with this setting, and whoever held its slot loses it. */
export const withSetting = (offer: Offer, setting: C2cSkuConfig): Offer =>
  offer.map(sku => {
    if (sameId(sku.skuTemplateId, setting.skuTemplateId)) return { ...sku, isEnable: true, srvC2cSku: setting }
    return setting.sort && sku.srvC2cSku?.sort === setting.sort ? patched(sku, NO_SLOT) : sku
  })

/** A SKU keeps its rates while it is off sale, but not its slot. */
export const withEnabled = (offer: Offer, skuTemplateId: string, isEnable: boolean): Offer =>
  offer.map(sku =>
    sameId(sku.skuTemplateId, skuTemplateId) ? patched({ ...sku, isEnable }, { isEnable, ...NO_SLOT }) : sku,
  )

export const withoutEditMarks = (offer: Offer): Offer => offer.map(sku => patched(sku, { isEdit: undefined }))

/** What a submit sends. */
export const enabledSettings = (offer: Offer): C2cSkuConfig[] =>
  offer.flatMap(({ isEnable, srvC2cSku }) => (isEnable && srvC2cSku ? { ...srvC2cSku, isEnable } : []))

export const isOutdated = (setting: C2cSkuConfig) =>
  !!(setting.customDiscountRateIsOut || setting.firstOrderDiscountRateIsOut)
