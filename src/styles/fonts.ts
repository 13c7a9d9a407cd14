import { config } from '@/config'

/** Each font comes with the app, and once more from the static resource host. */
function addFont(family: string, packaged: string, hosted: string, display: FontDisplay) {
  const sources = `url("/static/font/${packaged}") format("woff2"), url("${config.resourceUrl}/static/font/${hosted}")`
  const font = new FontFace(family, sources, { display })
  document.fonts.add(font)
  return font
}

/** They load while nobody waits, so that the first price or icon already stands in its own face and nothing moves. */
export function addFonts() {
  const fonts = [
    addFont('iconfont', 'iconfont.woff2', 'iconfont_v108.ttf', 'block'),
    addFont('D_DIN', 'D_DIN.woff2', 'D-DIN-PRO-500-MEDIUM.OTF', 'fallback'),
  ]
  const idle = globalThis.requestIdleCallback ?? setTimeout
  idle(() => {
    for (const font of fonts)
      font.load().catch(() => {
        /* the next face in line serves */
      })
  })
}
