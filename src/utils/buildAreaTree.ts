import { areaList } from '@vant/area-data'

interface AreaNode {
  label: string
  value: string
  children?: AreaNode[]
}

/** Provinces with their cities, for a picker. */
export function buildAreaTree({ province_list: provinces, city_list: cities } = areaList): AreaNode[] {
  const citiesOf = (province: string) =>
    Object.entries(cities).filter(([code]) => code.slice(0, 2) === province.slice(0, 2))
  return Object.entries(provinces)
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([value, label]) => ({
      label,
      value,
      children: citiesOf(value).map(([city, name]) => ({ label: name, value: city })),
    }))
}
