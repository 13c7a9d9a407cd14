import type { TipOff } from '../../../src/api/stdsrvGroup'
import type { Input } from '../../input'
import { Refusal } from '../../reply'

const MAX_IMAGES = 9

export function limited(text: string, longest = 200): string {
  if ([...text].length > longest) throw new Refusal('param.error', `最多输入${longest}个字`)
  return text
}

export function images(given: string[]): string[] {
  // Replies join the keys by ",", so an entry with a comma counts as several.
  const keys = given.flatMap(key => key.split(',')).filter(Boolean)
  if (keys.length > MAX_IMAGES) throw new Refusal('param.error', `最多上传${MAX_IMAGES}张图片`)
  return keys
}

/** The buyer's report of the gamer, as a note for staff. */
export const tipOffNotes = (input: Input<TipOff>) =>
  input.flag('isTipOffQvp') ? [`举报vez：${limited(input.text('tipOffReason'))}`] : []
