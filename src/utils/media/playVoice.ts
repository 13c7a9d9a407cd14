import { createPlayer } from '@shell/media'
import { topPage } from '@shell/pages'

let playing: HTMLAudioElement | undefined

/** A full address; a path that is relative to the open page; anything else as it stands. */
function resolve(path: string): string {
  if (path.startsWith('//')) return `https:${path}`
  if (/^\.\.?\//.test(path)) return new URL(path, `app:/${topPage()?.route ?? ''}`).pathname
  return path
}

/** Plays a short sound; a new one cuts the one before. */
export function playVoice({ filePath }: { filePath: string }) {
  playing?.pause()
  const sound = createPlayer(resolve(filePath))
  playing = sound
  sound.onended = () => {
    if (playing === sound) playing = undefined
  }
  // A browser stays silent until the user has touched the page.
  sound.play().catch((error: unknown) => console.warn('sound:', error))
}
