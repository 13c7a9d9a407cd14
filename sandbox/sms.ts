import { randomInt } from 'node:crypto'
import { dailyAttempts } from './attempts'
import { MINUTE, type Clock } from './clock'
import { Refusal } from './reply'
import type { PublicCall } from './routes'
import { createTickets } from './tickets'

/** What an SMS code verifies. */
export type SmsPurpose = 'login' | 'lostPassword' | 'ownPhone' | 'newPhone' | 'payPassword' | 'deletion'

interface Message {
  tel: string
  purpose: SmsPurpose
  code: string
  wrong: number
  used: boolean
}

const LIFETIME = 5 * MINUTE
/** The code is locked after this many wrong attempts. */
const MAX_WRONG_ATTEMPTS = 5
/** For each phone number and day. */
const MAX_MESSAGES = 20
const MAX_WRONG_CODES = 20

const refuse = (reason: string, message: string) => new Refusal(`sms.${reason}`, message)

/** SMS codes. Each has a token that must be sent back with it. */
export function createSms(clock: Clock) {
  // Kept beyond the code's lifetime, to distinguish expired from unknown.
  const sent = createTickets<Message & { ends: number }>(clock, 60 * MINUTE)
  const newest = new Map<string, string>()
  const messages = dailyAttempts(clock, MAX_MESSAGES)
  const guesses = dailyAttempts(clock, MAX_WRONG_CODES)
  return {
    send(tel: string, purpose: SmsPurpose): { token: string; code: string } {
      if (messages.left(tel) <= 0) throw refuse('tooMany', '今天获取验证码的次数过多,请明天再试')
      messages.count(tel)
      const code = String(randomInt(10_000)).padStart(4, '0')
      const token = sent.issue({ tel, purpose, code, wrong: 0, used: false, ends: clock.now() + LIFETIME })
      newest.set(tel, code)
      return { token, code }
    },
    /** Throws a `Refusal` unless the code is right. */
    check(input: { tel: string; smsCode: string; smsToken: string }, purpose: SmsPurpose) {
      const message = sent.peek(input.smsToken)
      if (!message || message.tel !== input.tel || message.purpose !== purpose)
        throw refuse('unknown', '请先获取验证码')
      if (message.used) throw refuse('used', '验证码已使用,请重新获取')
      if (message.ends <= clock.now()) throw refuse('expired', '验证码已过期,请重新获取')
      if (guesses.left(message.tel) <= 0) throw refuse('tooManyWrong', '今天输错验证码的次数过多,请明天再试')
      if (message.wrong > MAX_WRONG_ATTEMPTS) throw refuse('locked', '错误次数过多,请重新获取验证码')
      if (message.code !== input.smsCode) {
        guesses.count(message.tel)
        throw ++message.wrong > MAX_WRONG_ATTEMPTS
          ? refuse('locked', '错误次数过多,请重新获取验证码')
          : refuse('wrong', '验证码错误')
      }
      message.used = true
    },
    /** The latest code sent to this number. */
    codeFor: (tel: string) => newest.get(tel),
  }
}

/** Sends a code and returns its token. The simulated phone displays the message. */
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
