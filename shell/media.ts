import { keepFile, readFile, type LocalFile } from './files'

/** Pictures and videos from the album or the camera, and what they measure. */
export interface PickOptions {
  count?: number
  /** File extensions without the dot. */
  extensions?: string[]
  source?: ('album' | 'camera')[]
}
export interface PictureInfo { width: number; height: number; path: string }
export interface VideoInfo extends PictureInfo { duration: number; size: number; orientation?: 'up' | 'right' | 'down' | 'left' }

function pick(accept: string, { count = 1, extensions, source = ['album'] }: PickOptions): Promise<LocalFile[]> {
  return new Promise(done => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept: extensions?.map(one => `.${one}`).join() ?? accept, multiple: count > 1, hidden: true })
    if (source.length === 1 && source[0] === 'camera') input.capture = 'environment'
    const end = (files: File[]) => { input.remove(); done(files.slice(0, count).map(file => keepFile(file, file.name))) }
    input.onchange = () => end([...input.files ?? []])
    input.oncancel = () => end([])
    document.body.append(input)
    input.click()
  })
}

/** The picked files; none when the user cancels. */
export const pickImages = (options: PickOptions = {}) => pick('image/*', options)
export const pickVideos = (options: PickOptions = {}) => pick('video/*', options)
export const pickFiles = (options: PickOptions = {}) => pick('*/*', options)

export function imageInfo(path: string): Promise<PictureInfo> {
  return new Promise((done, fail) => {
    const image = new Image()
    image.onload = () => done({ path, width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => fail(new Error(`unreadable picture ${path}`))
    image.src = path
  })
}

export function videoInfo(path: string): Promise<VideoInfo> {
  return new Promise((done, fail) => {
    const video = document.createElement('video')
    video.preload = 'metadata'
    video.muted = true
    video.onloadedmetadata = async () => {
      const { size } = await readFile(path)
      done({ path, width: video.videoWidth, height: video.videoHeight, duration: video.duration, size })
      video.removeAttribute('src')
      video.load()
    }
    video.onerror = () => fail(new Error(`unreadable video ${path}`))
    video.src = path
  })
}

/** A browser has no compressor at hand: the video goes as it is. */
export const compressVideo = async (path: string): Promise<string> => path

// --- Sound

export interface Recording { path: string; seconds: number }

/** Records from the microphone. `start` answers once the recording runs. */
export function createRecorder() {
  let recorder: MediaRecorder | undefined
  let began = 0
  return {
    async start() {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
      recorder = new MediaRecorder(stream)
      await new Promise<void>((done, fail) => {
        recorder!.onstart = () => done()
        recorder!.onerror = () => fail(new Error('the recorder failed'))
        recorder!.start()
      })
      began = Date.now()
    },
    stop(): Promise<Recording | undefined> {
      return new Promise(done => {
        const running = recorder
        recorder = undefined
        if (!running || running.state === 'inactive') return done(undefined)
        running.ondataavailable = ({ data }) => {
          const type = /mp4/.test(data.type) ? 'm4a' : /ogg/.test(data.type) ? 'ogg' : 'webm'
          done({ path: keepFile(data, `voice.${type}`).path, seconds: Math.round((Date.now() - began) / 1000) })
        }
        running.stop()
        for (const track of running.stream.getTracks()) track.stop()
      })
    },
  }
}

/** A player for one clip. */
export const createPlayer = (src: string): HTMLAudioElement => new Audio(src)
