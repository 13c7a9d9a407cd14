import type { SkillsrvProperty } from '@/api/skillsrv'

const PICTURE = 2
const SUBTITLE = 3
const NO_ROWS = [1, PICTURE, SUBTITLE, 4]

/** Sorts a service's properties into those with a place of their own and the rows of the price box. */
export function readProperties(properties?: SkillsrvProperty[] | null) {
  const valueOf = (wanted: number) => properties?.find(({ id }) => Number(id) === wanted)?.value
  return {
    subtitle: valueOf(SUBTITLE),
    skillImg: valueOf(PICTURE),
    rows: properties?.filter(({ id }) => !NO_ROWS.includes(Number(id))) ?? [],
  }
}
