import { createPlayer } from '@shell/media'

export type PlayStatus = 'play' | 'stop'
type StatusListener = (status: PlayStatus, secondsLeft?: number) => void

const START_DELAY = 200

/** The single player for voice clips: a new clip stops the previous one and notifies its listener. */
class AudioManager {
  audio: HTMLAudioElement | undefined
  times = 0
  timer: ReturnType<typeof setTimeout> | undefined
  play_status: PlayStatus = 'stop'
  exampleFuntion: StatusListener | undefined

  /** Plays `src` as a clip of `seconds`. Debounced: only the last of rapid calls starts. */
  init(src: string, seconds: number, listener: StatusListener) {
    clearTimeout(this.timer)
    this.timer = setTimeout(() => {
      this._cleanupCurrentAudio()
      const audio = createPlayer(src)
      Object.assign(this, { audio, times: seconds, exampleFuntion: listener })
      audio.onplay = () => {
        this.play_status = 'play'
        this.back()
      }
      audio.ontimeupdate = () => {
        const left = this.times - Math.floor(audio.currentTime)
        if (left <= 0) this._cleanupCurrentAudio()
        else this.back(left)
      }
      audio.onended = audio.onerror = () => this._cleanupCurrentAudio()
      audio.play().catch((error: unknown) => {
        console.warn('voice:', error)
        if (this.audio === audio) this._cleanupCurrentAudio()
      })
    }, START_DELAY)
  }

  play() {
    void this.audio?.play()
  }

  /** Also cancels a pending start. */
  stop() {
    clearTimeout(this.timer)
    if (this.audio) this._cleanupCurrentAudio()
  }

  back(secondsLeft?: number) {
    this.exampleFuntion?.(this.play_status, secondsLeft)
  }

  _cleanupCurrentAudio() {
    const { audio } = this
    this.play_status = 'stop'
    if (audio) {
      audio.onplay = audio.ontimeupdate = audio.onended = audio.onerror = null
      audio.pause()
      audio.removeAttribute('src')
      this.audio = undefined
    }
    this.times = 0
    this.back()
    this.exampleFuntion = undefined // or the next clip would stop this one's listener again
  }
}

export const audioManager = new AudioManager()
