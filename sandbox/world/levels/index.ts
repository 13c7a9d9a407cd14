import type { Clock } from '../../clock'
import { Refusal } from '../../reply'
import { createLinks } from '../community/links'
import { picture } from '../random'

/** The experience that level 1, 2, ... needs, in every game. */
export const REQUIRED_EXP = [100, 300, 600, 1000, 1600, 2400, 3500, 5000, 7000, 10_000]
const MAX_WORN = 3

/** A gamer's experience in one game. */
export interface Progress {
  achievementId: string
  gameId: string
  totalExp: number
  /** Oldest first. */
  gains: { id: number; source: string; exp: number; createdAt: number }[]
}

export const levelOf = ({ totalExp }: Progress) => REQUIRED_EXP.filter(exp => exp <= totalExp).length
/** At the top level, what that level needed. */
export const nextExpOf = (totalExp: number) => REQUIRED_EXP.find(exp => exp > totalExp) ?? REQUIRED_EXP.at(-1)!
export const levelLogo = (level: number) => picture('level', level, 72, 72)

export function createLevels(clock: Clock) {
  const byGamer = new Map<string, Progress[]>()
  const worn = createLinks()
  let lastId = 81_000

  const of = (gamerId: string) => byGamer.get(gamerId) ?? []
  const inGame = (gamerId: string, gameId?: string) => of(gamerId).find(progress => progress.gameId === gameId)
  /** In the order in which they were put on. */
  const wornBy = (gamerId: string) =>
    [...worn.of(gamerId)].flatMap(id => of(gamerId).filter(({ achievementId }) => achievementId === id))

  return {
    of,
    inGame,
    wornBy,

    gain(gamerId: string, gameId: string, exp: number, source: string, createdAt = clock.now()) {
      let progress = inGame(gamerId, gameId)
      if (!progress) {
        progress = { achievementId: String(++lastId), gameId, totalExp: 0, gains: [] }
        byGamer.set(gamerId, [...of(gamerId), progress])
      }
      progress.totalExp += exp
      progress.gains.push({ id: progress.gains.length, source, exp, createdAt })
    },

    wear(gamerId: string, progress: Progress) {
      if (worn.has(gamerId, progress.achievementId)) return
      if (!levelOf(progress)) throw new Refusal('gamerExp.noLevel', '达到1级后才能佩带')
      if (worn.of(gamerId).size >= MAX_WORN) throw new Refusal('gamerExp.tooManyShown', `最多可佩带${MAX_WORN}个等级~`)
      worn.add(gamerId, progress.achievementId)
    },
    takeOff: (gamerId: string, { achievementId }: Progress) => worn.remove(gamerId, achievementId),

    /** The icon beside a name: the level worn for this game, else the first one worn. */
    iconOf(gamerId: string, gameId?: string) {
      const all = wornBy(gamerId)
      const shown = all.find(progress => progress.gameId === gameId) ?? all[0]
      return shown && levelLogo(levelOf(shown))
    },
  }
}

export type Levels = ReturnType<typeof createLevels>
