import type { SkillsrvComment, SkillsrvCommentSummary } from '@/api/serviceComment'
import { readRecord } from '@/utils/readRecord'

export const averages = [
  { label: '承接速度', field: 'averageUndertakingSpeed', stars: 'undertakingSpeedNum' },
  { label: '服务体验', field: 'averageServiceExperience', stars: 'serviceExperienceNum' },
  { label: '人员态度', field: 'averagePersonnelAttitude', stars: 'personnelAttitudeNum' },
] as const

type Scores = Pick<SkillsrvComment, 'undertakingSpeed' | 'serviceExperience' | 'personnelAttitude'>

export const meanScore = ({ undertakingSpeed, serviceExperience, personnelAttitude }: Scores) =>
  (Number(undertakingSpeed) + Number(serviceExperience) + Number(personnelAttitude)) / 3

export const nearestStars = (average?: number | string) => Math.round(Number(average)) || 0

/** Adds the number of lit stars for each of the three averages. */
export const withStars = (summary: SkillsrvCommentSummary) => ({
  ...summary,
  undertakingSpeedNum: nearestStars(summary.averageUndertakingSpeed),
  serviceExperienceNum: nearestStars(summary.averageServiceExperience),
  personnelAttitudeNum: nearestStars(summary.averagePersonnelAttitude),
})

export type StarredSummary = ReturnType<typeof withStars>
export type SummaryFigures = Partial<Omit<SkillsrvCommentSummary, 'skillsrvComment'>>

/** Reads a summary from a link, where anybody can write anything: only figures are kept. */
export function parseSummary(json = ''): SummaryFigures {
  const fields = Object.entries(readRecord(json))
  return Object.fromEntries(fields.filter(([, value]) => /^\d+(\.\d+)?$/.test(String(value))))
}
