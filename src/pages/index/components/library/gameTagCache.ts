import { storage } from '@shell/storage'
import type { GameTag } from '@/api/gameHome'
import { http } from '@/utils/network/http'

const KEY = 'data_cache:game_tags'

export const gameTagCache = {
  /** Calls back with the stored tags, then with the server's. Rejects if the request fails. */
  async sync(onTags: (tags: GameTag[]) => void) {
    const stored = storage.get<GameTag[]>(KEY)
    if (Array.isArray(stored)) onTags(stored)
    const reply = await http.get('/game/getGameTagList')
    if (reply.data) {
      storage.set(KEY, reply.data)
      onTags(reply.data)
    }
    return reply
  },
}
