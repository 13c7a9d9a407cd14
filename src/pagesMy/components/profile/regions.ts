import { buildAreaTree } from '@/utils/buildAreaTree'

/** The table has official names; a profile says "广西" and "南宁", as the rest of the app does. */
const provinceName = (label: string) => label.replace(/(省|市|特别行政区|(壮族|回族|维吾尔)?自治区)$/, '')
/** Counties that belong to no city are listed under a heading that is no place. */
const cityName = (label: string) => (/直辖县|^县$/.test(label) ? '其他' : label.replace(/市$/, ''))

export const provinceList = buildAreaTree().map(({ label, children = [] }) => ({
  label: provinceName(label),
  children: children.map(city => ({ label: cityName(city.label) })),
}))

/** The nearest pair that the wheels offer: an unknown name becomes the first of its list. */
export function wheelRegion(province?: string, city?: string): [province: string, city: string] {
  const { label, children } = provinceList.find(one => one.label === province) ?? provinceList[0]!
  return [label, (children.find(one => one.label === city) ?? children[0]!).label]
}
