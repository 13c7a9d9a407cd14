/*
 * Lets players keep the character names and servers they use in each game. Reading, creating and
 * updating all work on the one `gameAccounts` list of the world, and the caller's own id limits
 * what they reach. Both writes pass their input through `readRole`, so a refusal there leaves the
 * list as it was. `mustRole` is shared with the service groups, where a member sends a role to the
 * others.
 */
import type { GameAccount, GameAccountApi } from '../../../src/api/gameAccount'
import type { Input } from '../../input'
import { isForbiddenName } from '../../limits'
import { notFound, Refusal } from '../../reply'
import { serve } from '../../routes'
import type { World } from '../../world'

const MAX_LENGTH = 15

function readRole(input: Input<GameAccount>) {
  const characterName = input.must('characterName', '请输入角色昵称')
  const serverName = input.must('serverName', '请输入区服')
  // The spread counts code points, so an emoji outside the basic plane counts once and not twice
  // as with `length`.
  if ([...characterName].length > MAX_LENGTH || [...serverName].length > MAX_LENGTH)
    throw new Refusal('param.error', `角色昵称和区服最多${MAX_LENGTH}个字`)
  if (isForbiddenName(characterName))
    throw new Refusal('game_account.character_name_is_sensitive_word', '角色昵称含有违规内容')
  if (isForbiddenName(serverName)) throw new Refusal('game_account.server_name_is_sensitive_word', '区服含有违规内容')
  return { characterName, serverName }
}

export function mustRole({ gameAccounts }: World, gamerId: string, gameAccountId: string) {
  // Someone else's role is reported as missing, just like an id that doesn't exist.
  const role = gameAccounts.find(role => role.gameAccountId === gameAccountId && role.gamerId === gamerId)
  if (!role) throw notFound('角色不存在')
  return role
}

/** The roles that a gamer plays in each game. */
export default serve<GameAccountApi>(({ world }) => {
  const { gameAccounts, games } = world
  return {
    'GET /gameAccount/getGameAccounts/:gameId': ({ me, input }) =>
      gameAccounts
        .filter(({ gamerId, gameId }) => gamerId === me.gamerId && gameId === input.text('gameId'))
        .map(({ gamerId, ...role }) => role),
    'POST /gameAccount/createGameAccount': ({ me, input }) => {
      const gameId = input.must('gameId')
      if (!games.has(gameId)) throw notFound('游戏不存在')
      // The number follows from the length of the list: with two roles stored, the next is 90003.
      // Ids stay unique as long as entries are never removed.
      const gameAccountId = String(90_001 + gameAccounts.length)
      gameAccounts.push({ ...readRole(input), gameAccountId, gameId, gamerId: me.gamerId })
    },
    'POST /gameAccount/updateGameAccount': ({ me, input }) => {
      Object.assign(mustRole(world, me.gamerId, input.must('gameAccountId')), readRole(input))
    },
  }
})
