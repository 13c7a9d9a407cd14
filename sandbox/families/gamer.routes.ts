import type { GamerApi } from '../../src/api/gamer'
import { areTrading } from '../market/areTrading'
import { Refusal } from '../reply'
import { serve } from '../routes'
import { tagGroups } from '../world/tags'
import { mustBirthday, mustTags } from './profile/checks'

/** The logged-in gamer. */
export default serve<GamerApi>(({ world, sessions, logins }) => ({
  'GET /gamer/reLogin?:now': {
    public: ({ me, token }) => {
      if (!me) throw new Refusal('login.expire', '登录已过期,请重新登录')
      return { accessToken: sessions.renewed(token) ?? token, user: logins.userInfo(me) }
    },
  },
  'POST /gamer/logout': { public: ({ token }) => sessions.close(token) },
  'GET /gamer/getTemporaryTicket': ({ me }) => logins.issueCode('alipay', me.gamerId),
  'GET /auth/getTempCredential': ({ me }) => logins.issueCode('web', me.gamerId),
  'POST /gamer/checkIsDwGamer': ({ me }) => !!world.accounts.get(me.gamerId)!.linkedAccounts.club,

  // The game that the game tab opens with. The profile's favourite game stays.
  'POST /gamer/chooseDefaultLikeGame': ({ me, input }) => {
    const gameId = input.must('defaultLikeGameId')
    if (!world.games.has(gameId)) throw new Refusal('game.unknown', '游戏不存在')
    me.visitedGameIds = [...new Set([gameId, ...(me.visitedGameIds ?? [])])].slice(0, 10)
  },

  'GET /gamerTag/getGamerTags': { public: () => tagGroups },
  'POST /gamer/updateGamerBaseInfoForGuidePage': ({ me, input }) => {
    const birthday = mustBirthday(input.must('birthday', '请选择生日'), world.clock.now())
    const sex = input.oneOf('sex', ['M', 'F'], '请选择性别')
    const [likeGameId = ''] = input.list('gameIdList')
    if (!world.games.has(likeGameId)) throw new Refusal('param.error', '请选择您的本命游戏')
    const tagIds = mustTags(input.list('tagList'))
    Object.assign(me, { birthday, sex, likeGameId, tagIds })
  },

  'POST /gamer/addBlacklist/:gamerId': ({ me, input }) => {
    const target = input.text('gamerId')
    if (!world.gamers.has(target)) throw new Refusal('gamer.unknown', '用户不存在')
    if (target === me.gamerId) throw new Refusal('gamer.self', '不能拉黑自己')
    // A block is lifted by following again, which is only offered to those who don't follow.
    world.interactions.unfollow(me.gamerId, target)
    world.community.blocks.add(me.gamerId, target)
    return areTrading(world, me.gamerId, target)
  },
}))
