import { parseDateTime } from '../../dates'
import { Refusal } from '../../reply'
import { isTag } from '../../world/tags'

const MAX_TAGS = 5

/** Rejects an invalid or future date. */
export function mustBirthday(text: string, now: number): string {
  const time = parseDateTime(`${text} 0:0:0`)
  if (time === undefined || time > now) throw new Refusal('param.error', '请选择正确的生日')
  return text
}

export function mustTags(given: string[]): string[] {
  const tagIds = [...new Set(given)]
  if (!tagIds.length || tagIds.length > MAX_TAGS || !tagIds.every(isTag))
    throw new Refusal('param.error', `请选择1至${MAX_TAGS}个标签`)
  return tagIds
}
