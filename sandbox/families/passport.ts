import type { Context } from 'hono'
import type { Family } from '../app'
import { readInput as input } from '../input'
import { ok, Refusal } from '../reply'
import { mustPassword, mustTel, typedCode } from '../logins'
import { sendCode } from '../sms'
import type { House } from '../world'

const containerType = (c: Context) => c.req.header('container-type') || undefined

/** Every way to log in. */
export const passport: Family = (api, { world, sms, logins }) => {
  api.post('/passport/sendLoginSms', async c => sendCode(c, sms, mustTel(await input(c)), 'login'))
  api.post('/passport/loginBySmsCode', async c => {
    const typed = typedCode(await input(c))
    sms.check(typed, 'login')
    return c.json(ok(logins.withPhone(typed.tel, containerType(c))))
  })
  api.post('/passport/setFirstPassword', async c => {
    const asked = await input(c)
    return c.json(ok(logins.withFirstPassword(asked.text('sessionId'), mustPassword(asked), containerType(c))))
  })
  api.post('/passport/loginByOneClickToken', async c => {
    const tel = logins.vouchedBy('carrier', (await input(c)).text('code'))
    return c.json(ok(logins.finish(world.gamerByTel(tel) ?? world.register(tel), containerType(c))))
  })
  api.post('/passport/loginByPassword', async c => {
    const asked = await input(c)
    const gamer = world.gamerByTel(mustTel(asked))
    const password = gamer && world.accounts.get(gamer.gamerId)!.password
    if (!password || password !== asked.all.password) throw new Refusal('password.wrong', '手机号或密码错误')
    return c.json(ok(logins.finish(gamer, containerType(c))))
  })

  /** A login with an account elsewhere, by the one-time code that it gave. */
  const login = (house: House, path: string, code: string) =>
    api.post(path, async c =>
      c.json(ok(logins.withIdentity(house, logins.vouchedBy(house, (await input(c)).text(code)), containerType(c)))),
    )
  login('wechat', '/passport/loginByAppWechat', 'code')
  login('apple', '/appleLogin/appleLogin', 'identityToken')
  login('club', '/dwLogin/dwLogin', 'code')
  api.post('/mvLogin/mvLogin', async c => {
    const asked = await input(c)
    const identity = logins.vouchedBy('member', asked.text('ticket'))
    if (identity !== asked.text('userId')) throw new Refusal('authCode.error', '授权已失效,请重新授权')
    return c.json(ok(logins.withIdentity('member', identity, containerType(c))))
  })

  /** The phone that such a login may still need. */
  const binding = (house: House, sendPath: string, bindPath: string, session: string) => {
    api.post(sendPath, async c => {
      const tel = mustTel(await input(c))
      logins.mustBeFree(tel, house)
      return sendCode(c, sms, tel, 'login')
    })
    api.post(bindPath, async c => {
      const asked = await input(c)
      return c.json(ok(logins.withBoundPhone(house, asked.text(session), typedCode(asked), containerType(c))))
    })
  }
  binding('wechat', '/passport/sendAppWxNewUserSms', '/passport/newAppWxUserBindTel', 'sessionId')
  binding('wechat', '/passport/sendWxNewUserSms', '/passport/newWxUserBindTel', 'sessionId')
  binding('apple', '/appleLogin/sendAppleNewUserSms', '/appleLogin/newAppleUserBindTel', 'registerProof')
  binding('club', '/dwLogin/sendDwNewUserSms', '/dwLogin/newDwUserBindTel', 'registerProof')
  binding('member', '/mvLogin/sendMvNewUserSms', '/mvLogin/newMvUserBindTel', 'registerProof')
}
