import type { GameInfo } from './game'

/** A circle: the community of one game. */
export type CircleItem = Pick<GameInfo, 'gameId' | 'name' | 'logo'>

export interface CircleApi {
  'POST /circle/pageQueryMyCircleSimple': { reply: CircleItem[] }
}

declare module './contract' {
  interface Endpoints extends CircleApi {}
}
