import { clockParts } from '@/utils/time/timeLeft'

/** Why ordering is barred for a while: a text in three runs, and for how long. */
export interface Restriction {
  before: string
  stressed: string
  after: string
  seconds: number
}

/** Reads "<text>#<part of it to stress>#<seconds>". */
export function parseRestriction(message: string): Restriction {
  const [text = '', part = '', count] = message.split('#')
  const seconds = Number.isFinite(Number(count)) ? Math.max(0, Math.floor(Number(count))) : 0
  const at = part ? text.indexOf(part) : -1
  if (at < 0) return { before: text, stressed: '', after: '', seconds }
  return { before: text.slice(0, at), stressed: `【${part}】`, after: text.slice(at + part.length), seconds }
}

/** Hours, minutes and seconds, each as its tens and units. */
export const clockDigits = (seconds: number) => clockParts(seconds).map(part => [Math.floor(part / 10), part % 10])
