/*
 * Derives a member's game roles and keeps the one chosen for each game. Roles are rebuilt from the
 * gamer on each call; just the choice is stored, in the members area, under gamer and game.
 * Claiming a gift bag requires that choice.
 */
import type { MvGameRole, MvUserDefaultInfo } from '../../../src/api/member'
import type { Input } from '../../input'
import { mustExist } from '../../reply'
import type { Gamer, World } from '../../world'
import { mustGame } from '../../world/games'
import { mustBeMember } from './members'

/** How many roles a member has in each game. In the other games the member has never played. */
const ROLE_COUNTS: Record<string, number> = { 1001: 3, 1002: 1, 1004: 2, 1006: 2 }
const NAMES = ['', '不加糖', '的小号']
const SERVERS = ['一区·晨曦之城', '二区·落星湾', '三区·北境灯塔']

/**
 * A game without a count gives an empty list, so in 1003 no role can be chosen. NAMES and SERVERS
 * must both be as long as the highest count, now 3.
 */
export const rolesOf = ({ gamerId, nickName }: Gamer, gameId: string): MvGameRole[] =>
  NAMES.slice(0, ROLE_COUNTS[gameId] ?? 0).map((name, i) => ({
    roleId: `${gameId}${gamerId}${i + 1}`,
    roleName: nickName + name,
    serverId: `s${i + 1}`,
    serverName: SERVERS[i]!,
    userId: `mv${gamerId}`,
  }))

const keyOf = (me: Gamer, gameId: string) => `${me.gamerId}:${gameId}`

export const defaultRoleOf = ({ members }: World, me: Gamer, gameId: string) =>
  members.defaultRoles.get(keyOf(me, gameId))

export function saveDefaultRole(world: World, me: Gamer, input: Input<MvUserDefaultInfo>) {
  mustBeMember(world, me.gamerId)
  const { gameId } = mustGame(world, input.must('gameId', '请选择游戏'))
  const roleId = input.must('defaultRoleId', '请选择游戏角色')
  // Only the id is taken from the input; name and server come from the rebuilt role. An unknown id
  // is refused before `set` runs, so an earlier choice survives.
  const role = rolesOf(me, gameId).find(one => one.roleId === roleId)
  world.members.defaultRoles.set(keyOf(me, gameId), mustExist(role, '游戏角色不存在'))
}
