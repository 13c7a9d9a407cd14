import type { Service } from '../app'
import { clipKey, playerPath } from '.'

/** Simulates the embedded player of a video site. */
const player: Service = app => {
  for (const clip of ['wide', 'tall'] as const)
    app.get(playerPath(clip), c =>
      c.html(
        `<!doctype html><meta charset="utf-8"><title>播放器</title><body style="margin:0;background:#000">` +
          `<video src="/res/${clipKey(clip)}" controls playsinline style="display:block;width:100vw;height:100vh"></video>`,
      ),
    )
}

export default player
