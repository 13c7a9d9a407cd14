import { basic } from './emoji.json'

export interface Emoji {
  /** How it travels: "[TUIEmoji_Smile]". */
  key: string
  /** How it is typed and previewed: "[微笑]". */
  name: string
  /** Its place in the table, and so in the sprite sheet. */
  index: number
}

export const basicEmoji = basic.map(({ code, name }, index): Emoji => ({
  key: `[TUIEmoji_${code}]`,
  name: `[${name}]`,
  index,
}))

const byKey = new Map(basicEmoji.map(emoji => [emoji.key, emoji]))
const byName = new Map(basicEmoji.map(emoji => [emoji.name, emoji]))
const TOKEN = /(\[[^[\]]+\])/g

/** A sent text as the user would type it: emoji keys become emoji names. */
export const keysToNames = (text: string) => text.replace(TOKEN, token => byKey.get(token)?.name ?? token)

export const namesToKeys = (text: string) => text.replace(TOKEN, token => byName.get(token)?.key ?? token)

/** Texts and emoji in turn. Each is an element of its own, and a forged chat of thousands would hang. */
const MAX_PARTS = 1000

/** A sent text cut into emoji and the text between them. A key that is not in the table stays text. */
export function splitEmoji(text: string): (Emoji | string)[] {
  const parts = text.split(TOKEN)
  const rest = keysToNames(parts.splice(MAX_PARTS).join(''))
  return [...parts.map(part => byKey.get(part) ?? part), rest].filter(Boolean)
}
