import type { TitleRecord } from '@/api/gamerTitle'

/** The categories of these titles: numbers in rising order, then the others as they come, which is an object's order. */
export function titleTabs(titles: TitleRecord[] = []) {
  const names: Record<string, string> = {}
  for (const { titleCategoryId, titleCategoryName } of titles) names[titleCategoryId] = titleCategoryName || '未知'
  return Object.entries(names).map(([value, label]) => ({ value, label }))
}
