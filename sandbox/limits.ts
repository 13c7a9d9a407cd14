import { Refusal } from './reply'

const MAX_IMAGES = 9

/** A text from a form; refused if it has more than `longest` characters. */
export function limitedText(text: string, longest = 200): string {
  if ([...text].length > longest) throw new Refusal('param.error', `最多输入${longest}个字`)
  return text
}

/** The object keys of a form's pictures; refused if there are more than nine. */
export function limitedImages(given: string[]): string[] {
  // Replies join the keys by ",", so an entry with a comma counts as several.
  const keys = given.flatMap(key => key.split(',')).filter(Boolean)
  if (keys.length > MAX_IMAGES) throw new Refusal('param.error', `最多上传${MAX_IMAGES}张图片`)
  return keys
}
