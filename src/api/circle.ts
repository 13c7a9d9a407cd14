import type { GameInfo } from './game'

/** A circle: the community of one game. */
export type CircleItem = Pick<GameInfo, 'gameId' | 'name' | 'logo'>
