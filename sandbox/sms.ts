import { randomInt } from 'node:crypto'
import { MINUTE, type Clock } from './clock'
import { Refusal } from './reply'
import type { PublicCall } from './routes'
import { createTickets } from './tickets'

/** What a code proves: a phone that logs in, one whose password was lost, the account's own phone, a new one. */
export type SmsPurpose = 'login' | 'lostPassword' | 'ownPhone' | 'newPhone'

interface Message {
  tel: string
  purpose: SmsPurpose
  code: string
  wrong: number
  used: boolean
}

const GOOD_FOR = 5 * MINUTE
/** After so many wrong codes the message is worth nothing. */
const MOST_WRONG = 5

const refuse = (reason: string, message: string) => new Refusal(`sms.${reason}`, message)

/** SMS codes. Each message has a token, with which its code comes back. */
export function createSms(clock: Clock) {
  // Kept longer than the code is good for, so that an old one is told from an unknown one.
  const sent = createTickets<Message & { ends: number }>(clock, 60 * MINUTE)
  const newest = new Map<string, string>()
  return {
    send(tel: string, purpose: SmsPurpose): { token: string; code: string } {
      const code = String(randomInt(10_000)).padStart(4, '0')
      const token = sent.give({ tel, purpose, code, wrong: 0, used: false, ends: clock.now() + GOOD_FOR })
      newest.set(tel, code)
      return { token, code }
    },
    /** Returns when the code is right; refuses in words otherwise. */
    check(asked: { tel: string; smsCode: string; smsToken: string }, purpose: SmsPurpose) {
      const message = sent.look(asked.smsToken)
      if (!message || message.tel !== asked.tel || message.purpose !== purpose)
        throw refuse('unknown', '请先获取验证码')
      if (message.used) throw refuse('used', '验证码已使用,请重新获取')
      if (message.ends <= clock.now()) throw refuse('expired', '验证码已过期,请重新获取')
      if (message.wrong > MOST_WRONG) throw refuse('locked', '错误次数过多,请重新获取验证码')
      if (message.code !== asked.smsCode) {
        throw ++message.wrong > MOST_WRONG
          ? refuse('locked', '错误次数过多,请重新获取验证码')
          : refuse('wrong', '验证码错误')
      }
      message.used = true
    },
    /** What the phone with this number shows last. */
    codeFor: (tel: string) => newest.get(tel),
  }
}

/** Sends a code and answers with its token. The phone on the screen shows it to the person who asked. */
export function sendCode(
  call: PublicCall<unknown>,
  sms: ReturnType<typeof createSms>,
  tel: string,
  purpose: SmsPurpose,
) {
  const { token, code } = sms.send(tel, purpose)
  call.setHeader('phone-message', encodeURIComponent(`【Veltorix】验证码 ${code},5分钟内有效,请勿告诉他人。`))
  return token
}
