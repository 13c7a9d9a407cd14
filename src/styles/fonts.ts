import { config } from '@/config'

/** Each font is bundled, with the static resource host as a fallback. */
function addFont(family: string, packaged: string, hosted: string, display: FontDisplay) {
  const sources = `url("/static/font/${packaged}") format("woff2"), url("${config.resourceUrl}/static/font/${hosted}")`
  const font = new FontFace(family, sources, { display })
  document.fonts.add(font)
  return font
}

/** Preloaded when idle, so that the first price or icon causes no layout shift. */
export function addFonts() {
  const fonts = [
    addFont('iconfont', 'iconfont.woff2', 'iconfont_v108.ttf', 'block'),
    addFont('D_DIN', 'D_DIN.woff2', 'D-DIN-PRO-500-MEDIUM.OTF', 'fallback'),
  ]
  const idle = globalThis.requestIdleCallback ?? setTimeout
  idle(() => {
    for (const font of fonts)
      font.load().catch(() => {
        /* the fallback font is used */
      })
  })
}
