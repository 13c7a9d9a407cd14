import type { GamerGameLevel } from '@/api/gamerLevel'
import { money } from '@/utils/money'

type Experience = Pick<GamerGameLevel, 'totalExp' | 'nextLevelIndexExpRequired'>

const hasNext = (level: Experience) => level.nextLevelIndexExpRequired > level.totalExp

export const requirementText = (level: Experience) =>
  hasNext(level) ? `${level.nextLevelIndexExpRequired}\u00a0Exp` : 'MAX'

/** The filled part of the progress bar. */
export function lineWidth(level?: Experience) {
  if (!level) return '0'
  if (!hasNext(level)) return '100%'
  return `${money(level.totalExp).div(level.nextLevelIndexExpRequired).round(2).times(100).toFixed()}%`
}
