import type { MvGameRole, MvUserDefaultInfo } from '@/api/member'
import { http } from '@/utils/network/http'

/** The request body that makes a role its game's default. */
export const toDefaultRole = (gameId: string, role: MvGameRole): MvUserDefaultInfo => ({
  gameId,
  defaultServerId: role.serverId,
  defaultServerName: role.serverName,
  defaultRoleId: role.roleId,
  defaultRoleName: role.roleName,
})

export const saveDefaultRole = (role: MvGameRole, gameId: string) =>
  http.post('/morvane/saveMvUserDefaultInfo', toDefaultRole(gameId, role))
