import { Refusal } from './reply'

/** A text from a form; refused if it has more than `longest` characters. */
export function limitedText(text: string, longest = 200): string {
  if ([...text].length > longest) throw new Refusal('param.error', `最多输入${longest}个字`)
  return text
}

/** Characters that can't be seen, or look alike, make no difference. */
export const plainName = (name: string) => name.normalize('NFKC').replace(/[\p{C}\p{Z}\p{M}]/gu, '')

/** A name that sells what is forbidden, or passes for the platform. */
export const isForbiddenName = (name: string) => /外挂|代充|赌博|官方客服|系统(通知|消息)/.test(plainName(name))

/** A key of our own storage begins with a folder. An address would load from its author's server. */
export const isStorageKey = (key: string) => /^\w+\//.test(key)

/** The object keys of a form's pictures; refused if there are more than `most`. */
export function limitedImages(given: string[], most = 9): string[] {
  // Replies join the keys by ",", so an entry with a comma counts as several.
  const keys = given.flatMap(key => key.split(',')).filter(Boolean)
  if (keys.length > most) throw new Refusal('param.error', `最多上传${most}张图片`)
  return keys
}

const VOICE_SECONDS = { min: 3, max: 15 }

/** The length of a recorded voice introduction. */
export function mustVoiceSeconds(seconds = 0) {
  const { min, max } = VOICE_SECONDS
  if (!Number.isInteger(seconds) || seconds < min || seconds > max)
    throw new Refusal('param.error', `语音时长应为${min}至${max}秒`)
  return seconds
}
