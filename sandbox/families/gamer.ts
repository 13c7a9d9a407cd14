import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok, Refusal } from '../reply'
import { isTag, tagGroups } from '../world/tags'

/** The text of a day that has begun, or a refusal. */
function mustBirthday(text: string): string {
  const [year = 0, month = 0, day = 0] = text.split('-').map(Number)
  const date = new Date(year, month - 1, day)
  const isDay = date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day
  if (!isDay || date.getTime() > Date.now()) throw new Refusal('param.error', '请选择正确的生日')
  return text
}

/** The logged-in gamer. */
export const gamer: Family = (api, { world, sessions, logins }) => {
  api.get('/gamer/reLogin', c => {
    const me = c.get('me')
    if (!me) throw new Refusal('login.expire', '登录已过期,请重新登录')
    return c.json(ok({ accessToken: c.get('token'), user: logins.userInfo(me) }))
  })
  api.post('/gamer/logout', c => {
    sessions.close(c.get('token'))
    return c.json(ok())
  })
  api.get('/gamer/getTemporaryTicket', c => c.json(ok(logins.vouch('web', mustLogin(c.get('me')).gamerId))))
  api.get('/auth/getTempCredential', c => c.json(ok(logins.vouch('web', mustLogin(c.get('me')).gamerId))))

  api.post('/gamer/chooseDefaultLikeGame', async c => {
    const me = mustLogin(c.get('me'))
    const gameId = (await input(c)).must('defaultLikeGameId')
    if (!world.games.has(gameId)) throw new Refusal('game.unknown', '游戏不存在')
    me.likeGameId = gameId
    me.visitedGameIds = [gameId, ...(me.visitedGameIds ?? [])]
      .filter((id, i, all) => all.indexOf(id) === i)
      .slice(0, 10)
    return c.json(ok())
  })

  api.get('/gamerTag/getGamerTags', c => c.json(ok(tagGroups)))
  api.post('/gamer/updateGamerBaseInfoForGuidePage', async c => {
    const me = mustLogin(c.get('me'))
    const asked = await input(c)
    const birthday = mustBirthday(asked.must('birthday', '请选择生日'))
    const sex = asked.text('sex')
    if (sex !== 'M' && sex !== 'F') throw new Refusal('param.error', '请选择性别')
    const [likeGameId = ''] = asked.list('gameIdList')
    if (!world.games.has(likeGameId)) throw new Refusal('param.error', '请选择您的本命游戏')
    const tagIds = asked.list('tagList')
    if (!tagIds.length || tagIds.length > 5 || !tagIds.every(isTag))
      throw new Refusal('param.error', '请选择1至5个标签')
    Object.assign(me, { birthday, sex, likeGameId, tagIds })
    return c.json(ok())
  })

  api.post('/gamer/addBlacklist/:gamerId', c => {
    const me = mustLogin(c.get('me'))
    const target = c.req.param('gamerId')
    if (!world.gamers.has(target)) throw new Refusal('gamer.unknown', '用户不存在')
    if (target === me.gamerId) throw new Refusal('gamer.self', '不能拉黑自己')
    world.community.blocks.add(me.gamerId, target)
    return c.json(ok())
  })
}
