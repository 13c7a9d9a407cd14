import type { CircleItem } from '../../../src/api/circle'
import type { HomeFollowGamers } from '../../../src/api/relation'
import { input, mustLogin, ok, Refusal, type Family } from '../../app'

const STRIP = 5

/** Whom a gamer follows, and which circles are the gamer's own. */
export const relations: Family = (api, { world, notices }) => {
  const {
    gamers,
    games,
    community: { follows, blocks, circles },
  } = world

  api.post('/relation/followGamer', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    const target = (await input(c)).must('gamerTargetId')
    if (!gamers.has(target)) throw new Refusal('gamer.unknown', '用户不存在')
    if (target === gamerId) throw new Refusal('gamer.self', '不能关注自己')
    blocks.remove(gamerId, target)
    if (!follows.has(gamerId, target)) notices.count(target, 'newFansNumber')
    follows.add(gamerId, target)
    return c.json(ok())
  })
  api.post('/relation/unfollowGamer', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    follows.remove(gamerId, (await input(c)).must('gamerTargetId'))
    return c.json(ok())
  })

  api.get('/relation/listQueryHomeFollowGamerList', c => {
    const followed = [...follows.of(mustLogin(c.get('me')).gamerId)].flatMap(id => gamers.get(id) ?? [])
    const gamerList = followed
      .slice(0, STRIP)
      .map(({ gamerId, avatar, nickName, isOfficial }) => ({ gamerId, avatar, nickName, isOfficial }))
    return c.json(ok<HomeFollowGamers>({ gamerList, hasMore: followed.length > STRIP }))
  })

  api.post('/circle/pageQueryMyCircleSimple', c => {
    const mine = [...circles.of(mustLogin(c.get('me')).gamerId)].flatMap(id => games.get(id) ?? [])
    return c.json(ok<CircleItem[]>(mine.map(({ gameId, name, logo }) => ({ gameId, name, logo }))))
  })
}
