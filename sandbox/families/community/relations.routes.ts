import type { Friend, RelationApi, RelationGamerRow } from '../../../src/api/relation'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { howLongAgo } from './format'

const STRIP = 5
const PAGE_SIZE = 20

const toFriend = ({ gamerId, avatar, nickName, identity, signature, isOffline }: Gamer): Friend => ({
  gamerId,
  avatar,
  nickName,
  gamerIdentity: identity,
  signature,
  onlineStatus: isOffline ? 'OFF' : 'ON',
})

/** Whom a gamer follows. */
export default serve<RelationApi>(({ world }) => {
  const { gamers, interactions } = world
  const { follows, blocks } = world.community

  const followedBy = (me: Gamer) => [...follows.of(me.gamerId)].flatMap(id => gamers.get(id) ?? [])
  const fansOf = (me: Gamer) =>
    [...follows.to(me.gamerId)].filter(id => !blocks.has(me.gamerId, id)).flatMap(id => gamers.get(id) ?? [])
  const friendsOf = (me: Gamer) =>
    followedBy(me).filter(({ gamerId }) => follows.has(gamerId, me.gamerId) && !blocks.has(me.gamerId, gamerId))

  const toRow = (me: Gamer, { gamerId, avatar, nickName, identity, signature }: Gamer): RelationGamerRow => ({
    gamerTargetId: gamerId,
    avatar,
    nickName,
    gamerIdentity: identity,
    signature,
    followStatus: follows.has(me.gamerId, gamerId) && follows.has(gamerId, me.gamerId) ? 'mutual' : 'oneWay',
  })

  return {
    'POST /relation/getMyFansList': ({ me, input }) => {
      const since = (fan: Gamer) => interactions.followedAt(fan.gamerId, me.gamerId)
      const toFan = (fan: Gamer) => ({ ...toRow(me, fan), createDtStr: howLongAgo(since(fan), world.clock.now()) })
      const fans = fansOf(me).sort((a, b) => since(b) - since(a))
      const page = paged(input, fans, 'gamerId', toFan, PAGE_SIZE)
      if ((input.number('pageNum') ?? 1) === 1) world.notices.read(me.gamerId, 'newFansNumber')
      return page
    },
    'POST /relation/getMyFriendList': ({ me, input }) => paged(input, friendsOf(me), 'gamerId', toFriend, PAGE_SIZE),
    'POST /relation/getMyFollowList': ({ me, input }) =>
      paged(input, followedBy(me).reverse(), 'gamerId', followed => toRow(me, followed), PAGE_SIZE),

    'POST /relation/followGamer': ({ me, input }) => {
      const target = input.must('gamerTargetId')
      if (!gamers.has(target)) throw new Refusal('gamer.unknown', '用户不存在')
      if (target === me.gamerId) throw new Refusal('gamer.self', '不能关注自己')
      blocks.remove(me.gamerId, target)
      interactions.follow(me.gamerId, target)
    },
    'POST /relation/unfollowGamer': ({ me, input }) => {
      interactions.unfollow(me.gamerId, input.must('gamerTargetId'))
    },

    'GET /relation/listQueryHomeFollowGamerList': ({ me }) => {
      const followed = followedBy(me)
      const gamerList = followed
        .slice(0, STRIP)
        .map(({ gamerId, avatar, nickName, isOfficial }) => ({ gamerId, avatar, nickName, isOfficial }))
      return { gamerList, hasMore: followed.length > STRIP }
    },
  }
})
