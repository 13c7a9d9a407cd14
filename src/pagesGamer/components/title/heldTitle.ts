import type { TitleRecord } from '@/api/gamerTitle'

/** The highest level that the gamer holds; of equals, the first. */
export const heldTitle = (records: TitleRecord[] = []) =>
  records
    .filter(({ titleRecordId }) => titleRecordId)
    .sort((a, b) => b.titleLevelIndex - a.titleLevelIndex)
    .at(0)
