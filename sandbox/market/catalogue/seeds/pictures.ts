import { posters, themes, type PosterName, type Theme } from '../../../pictures/services'
import { picture } from '../../../world/random'

/** A seed names the game in its hundreds, the variant in its tens and the subject in its units. */
const seedOf = (gameId: string, variant: number, subject: number) =>
  (Number(gameId) - 1001) * 100 + variant * 10 + subject

export const servicePicture = (gameId: string, theme: Theme, variant: number, width: number, height: number) =>
  picture('service', seedOf(gameId, variant, Object.keys(themes).indexOf(theme)), width, height)

export const poster = (name: PosterName, gameId = '1001') =>
  picture('poster', seedOf(gameId, 0, Object.keys(posters).indexOf(name)), 750, 1040)
