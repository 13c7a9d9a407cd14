import { bus } from '@/utils/bus'
import { twoDigits } from '../text'

declare module '@/utils/bus' {
  interface BusEvents {
    timeEndRefreshPage: () => void
  }
}

const split = (seconds: number) => ({
  days: Math.floor(seconds / 86400),
  hours: Math.floor((seconds % 86400) / 3600),
  minutes: Math.floor((seconds % 3600) / 60),
  seconds: seconds % 60,
})

const ended = new Set<string>()

/**
 * Formats what is left of `seconds`, counted from `anchor`. `_tick` only triggers a re-render. Emits
 * "timeEndRefreshPage" once per countdown when the time is up.
 */
export function countDown(seconds: number | null | undefined, anchor = 0, _tick?: unknown, compact = false): string {
  if (!seconds || seconds <= 0) return ''
  const left = seconds * 1000 - (Date.now() - anchor)
  if (left <= 0) {
    const key = `${anchor}:${seconds}`
    if (!ended.has(key)) {
      ended.add(key)
      queueMicrotask(() => bus.emit('timeEndRefreshPage'))
    }
    return ''
  }
  const whole = Math.floor(left / 1000)
  if (!compact) return longTimeText(whole)
  const { days, hours, minutes, seconds: rest } = split(whole)
  return days > 2 ? `${days}天` : [hours + 24 * days, minutes, rest].map(twoDigits).join(':')
}

/** 3724 gives "01时02分04秒", 65 gives "01分05秒". */
export function longTimeText(left: number): string {
  const { days, hours, minutes, seconds } = split(left)
  return `${days ? `${days}天` : ''}${days || hours ? `${twoDigits(hours)}时` : ''}${twoDigits(minutes)}分${twoDigits(seconds)}秒`
}

export interface CountdownText {
  hasDays: boolean
  time: string
}

/** 3724 gives "01小时02分04秒". */
export function countdownText(left: number): CountdownText {
  const { days, hours, minutes, seconds } = split(left)
  const time = `${twoDigits(hours)}小时${twoDigits(minutes)}分${twoDigits(seconds)}秒`
  return { hasDays: days > 0, time: days ? `${twoDigits(days)}天${time}` : time }
}

/** Ticks once a second from `start` on, towards a fixed end time. */
export function createCountdown(seconds: number, onTick: (text: CountdownText, ended: boolean) => void) {
  let left = seconds
  let timer: ReturnType<typeof setInterval> | undefined
  const countdown = {
    start() {
      countdown.stop()
      const end = Date.now() + left * 1000
      timer = setInterval(() => {
        left = Math.min(left - 1, Math.round((end - Date.now()) / 1000))
        if (left <= 0) {
          countdown.stop()
          return onTick({ hasDays: false, time: '' }, true)
        }
        onTick(countdownText(left), false)
      }, 1000)
    },
    stop() {
      clearInterval(timer)
    },
  }
  return countdown
}
