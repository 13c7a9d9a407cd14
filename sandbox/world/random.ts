/** A seeded random generator. */
export function createRandom(seed: number) {
  let state = seed >>> 0 || 1
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let t = Math.imul(state ^ (state >>> 15), 1 | state)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32
  }
  return {
    next,
    /** From `low` to `high`, both included. */
    between: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    one: <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)]!,
    some: <T>(list: readonly T[], count: number): T[] =>
      [...list]
        .map(one => [next(), one] as const)
        .sort((a, b) => a[0] - b[0])
        .slice(0, count)
        .map(([, one]) => one),
    chance: (part: number) => next() < part,
  }
}

export type Random = ReturnType<typeof createRandom>

export type PictureKind =
  | 'avatar'
  | 'logo'
  | 'scene'
  | 'photo'
  | 'banner'
  | 'sticker'
  | 'topic'
  | 'icon'
  | 'service'
  | 'cover'
  | 'poster'
  | 'qr'
  | 'level'
  | 'title'
  | 'goods'
  | 'card'
  | 'cardback'
  | 'crest'

/** The key of an image that is generated on request. Like an upload's key, it includes the size. */
export const picture = (kind: PictureKind, seed: number, width: number, height: number) =>
  `gen/${kind}/${seed}_w${width}_h${height}.svg`
