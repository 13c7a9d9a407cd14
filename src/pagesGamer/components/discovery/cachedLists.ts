import type { GamerLeaderboard, GamerListItem } from '@/api/ranking'
import { cache } from '@/utils/storage/cache'

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
const isGamerList = (value: unknown) => Array.isArray(value) && value.every(row => isObject(row) && row.gamerId)
const isBoardList = (value: unknown) =>
  Array.isArray(value) && value.every(board => isObject(board) && isGamerList(board.gamerList ?? []))

/** Storage may hold anything, so a list that can't be rendered counts as empty. */
const cachedList = <Row>(key: string, isSound: (value: unknown) => boolean) => ({
  read() {
    const rows = cache.get<Row[]>(key)
    return rows && isSound(rows) ? rows : []
  },
  write: (rows: Row[]) => cache.set(key, rows),
})

export const cachedBoards = cachedList<GamerLeaderboard>('rank-list', isBoardList)
export const cachedGamers = cachedList<GamerListItem>('gamer_list_zh', isGamerList)
