/*
 * Lets gamers reset a forgotten password, change a known one and move an account to another phone.
 * Each flow sends an SMS code, checks it, and trades it for a proof token that a later request
 * hands back. Two stores live as long as the family: the proofs, and the number each gamer has
 * asked to move to. The steps must run in that order, since a later one refuses when it finds no
 * matching proof or number.
 */
import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok, Refusal } from '../reply'
import { mustPassword, mustTel, typedCode } from '../logins'
import { sendCode, type SmsPurpose } from '../sms'
import { createTickets } from '../tickets'
import type { Gamer } from '../world'

const MINUTE = 60_000
/**
 * Makes a fresh refusal for each throw. A missing proof and one that belongs to somebody else get
 * the same answer.
 */
const tooLate = () => new Refusal('proof.expired', '验证已过期,请重新获取验证码')

/** Passwords and phones that change, each after a checked code. */
export const accountSecurity: Family = (api, { world, sessions, sms }) => {
  const proofs = createTickets<{ gamer: Gamer; of: SmsPurpose }>(10 * MINUTE)
  /** The number that a gamer is about to take. */
  const nextPhones = new Map<string, string>()
  const accountOf = (gamer: Gamer) => world.accounts.get(gamer.gamerId)!

  // Both password flows end here, so a new password closes the gamer's sessions whichever way it
  // was set.
  function changePassword(gamer: Gamer, password: string) {
    accountOf(gamer).password = password
    sessions.closeAll(gamer.gamerId)
  }

  api.post('/passport/sendForgetPwdSms', async c => {
    const tel = mustTel(await input(c))
    if (!world.gamerByTel(tel)) throw new Refusal('tel.unknown', '该手机号未注册')
    return sendCode(c, sms, tel, 'lostPassword')
  })
  api.post('/passport/checkForgetPwdSms', async c => {
    const typed = typedCode(await input(c))
    // Has to come before the proof is given: a refused code must end the request here.
    sms.check(typed, 'lostPassword')
    return c.json(ok(proofs.give({ gamer: world.gamerByTel(typed.tel)!, of: 'lostPassword' })))
  })
  api.post('/passport/resetForgetPwd', async c => {
    const asked = await input(c)
    // Checked before the proof is taken, so a password that is refused leaves the proof untouched.
    const password = mustPassword(asked)
    const proof = proofs.take(asked.text('resetToken'))
    // With no proof, the first comparison already fails, so the second never reads a missing
    // gamer.
    if (proof?.of !== 'lostPassword' || accountOf(proof.gamer).tel !== asked.text('tel')) throw tooLate()
    changePassword(proof.gamer, password)
    return c.json(ok())
  })

  /** A code to the account's own phone; checked, it proves that the phone is still at hand. */
  const ownPhone = (sendPath: string, checkPath: string) => {
    api.post(sendPath, c => sendCode(c, sms, accountOf(mustLogin(c.get('me'))).tel, 'ownPhone'))
    api.post(checkPath, async c => {
      const gamer = mustLogin(c.get('me'))
      // The account's own number comes last in the spread and replaces whatever number was typed.
      sms.check({ ...typedCode(await input(c)), tel: accountOf(gamer).tel }, 'ownPhone')
      return c.json(ok(proofs.give({ gamer, of: 'ownPhone' })))
    })
  }
  // Both pairs of paths share one purpose, so a proof from either has the same form.
  ownPhone('/passport/sendChangePwdSms', '/passport/checkChangePwdSms')
  ownPhone('/passport/sendCurrentPhoneCode', '/passport/checkCurrentPhoneCode')

  api.post('/passport/changePwdByToken', async c => {
    const me = mustLogin(c.get('me'))
    const asked = await input(c)
    const password = mustPassword(asked)
    if (proofs.take(asked.text('resetToken'))?.gamer !== me) throw tooLate()
    changePassword(me, password)
    return c.json(ok())
  })

  api.post('/passport/sendNewPhoneCode', async c => {
    const me = mustLogin(c.get('me'))
    const asked = await input(c)
    const tel = mustTel(asked)
    if (world.gamerByTel(tel)) throw new Refusal('tel.bound', '该手机号已绑定其他账号')
    // Asking again for the number already on record needs no proof; switching to a different
    // number does.
    const isResend = nextPhones.get(me.gamerId) === tel
    if (!isResend && proofs.look(asked.text('passToken'))?.gamer !== me) throw tooLate()
    nextPhones.set(me.gamerId, tel)
    return sendCode(c, sms, tel, 'newPhone')
  })
  api.post('/passport/bindNewPhone', async c => {
    const me = mustLogin(c.get('me'))
    const typed = typedCode(await input(c))
    if (nextPhones.get(me.gamerId) !== typed.tel) throw tooLate()
    // Asked again here, because another account may have taken the number since the code was sent.
    if (world.gamerByTel(typed.tel)) throw new Refusal('tel.bound', '该手机号已绑定其他账号')
    sms.check(typed, 'newPhone')
    nextPhones.delete(me.gamerId)
    accountOf(me).tel = typed.tel
    return c.json(ok())
  })
}
