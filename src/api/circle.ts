import type { PageQuery } from './common'
import type { GameInfo } from './game'

/** A circle: the community of one game. */
export type CircleItem = Pick<GameInfo, 'gameId' | 'name' | 'logo'>

export interface CircleRecord extends CircleItem {
  followNumStr: string
  hotScoreStr: string
  isFollow: boolean
}

export interface CircleApi {
  'POST /circle/pageQueryMyCircleSimple': { reply: CircleItem[] }
  'POST /circle/pageQueryMyCircle': { input: PageQuery; reply: CircleRecord[] }
  'POST /circle/pageQueryCircle': { input: PageQuery; reply: CircleRecord[] }
  'POST /circle/follow/:gameId': {}
  'POST /circle/unfollow/:gameId': {}
}

declare module './contract' {
  interface Endpoints extends CircleApi {}
}
