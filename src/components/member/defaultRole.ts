import type { MvGameRole, MvUserDefaultInfo } from '@/api/member'

/** The request body that makes a role its game's default. */
export const toDefaultRole = (gameId: string, role: MvGameRole): MvUserDefaultInfo => ({
  gameId,
  defaultServerId: role.serverId,
  defaultServerName: role.serverName,
  defaultRoleId: role.roleId,
  defaultRoleName: role.roleName,
})
