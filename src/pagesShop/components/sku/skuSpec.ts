import type { ShopSku, ShopSpecProp } from '@/api/product'

/** A value for each name: { 颜色: '黑色', 尺码: 'L' }. An empty one is still to be chosen. */
export type SkuSpec = Record<string, string>

/** Reads "颜色:黑色;尺码:L". */
export const stringToJson = (spec?: string): SkuSpec =>
  Object.fromEntries(
    (spec ?? '')
      .split(';')
      .map(pair => pair.split(':').map(part => part.trim()))
      .flatMap(([name, value = '']) => (name ? [[name, value]] : [])),
  )

/** What can be chosen for a product; nothing if its text can't be read. */
export function readSpecs(specJson?: string): ShopSpecProp[] {
  try {
    const specs: unknown = JSON.parse(specJson || '[]')
    return Array.isArray(specs) ? (specs as ShopSpecProp[]) : []
  } catch {
    return []
  }
}

export const defaultSku = (skuList: ShopSku[] = []) => skuList.find(({ isDefault }) => isDefault) ?? skuList[0]

/** The SKU that has exactly the chosen values. */
export const matchingSku = (skuList: ShopSku[], chosen: SkuSpec) =>
  skuList.find(({ spec }) => {
    const own = Object.entries(stringToJson(spec))
    return own.length > 0 && own.every(([name, value]) => chosen[name] === value)
  })

/** Whether no SKU combines this value with the other chosen ones. A single choice never disables a value. */
export function isDisabled(skuList: ShopSku[], specs: ShopSpecProp[], chosen: SkuSpec, name: string, value: string) {
  if (specs.length <= 1 || chosen[name] === value) return false
  const wanted = { ...chosen, [name]: value }
  return !skuList.some(({ spec }) => {
    const own = stringToJson(spec)
    return specs.every(({ name }) => own[name] && (!wanted[name] || own[name] === wanted[name]))
  })
}
