import type { Plugin } from 'postcss'
import { rpx } from '../src/utils/ui/rpx.ts'

const PX = /(?<![\w.#-])(-?\d*\.?\d+)px\b/g

/** Every length but `url(...)`. */
const outsideUrls = (text: string, change: (part: string) => string) =>
  text
    .split(/(url\([^)]*\))/)
    .map((part, i) => (i % 2 ? part : change(part)))
    .join('')

/**
 * Layout units: 750 of them make the screen's width. The control package is drawn for a width of 375 px,
 * so in its files 1 px is 2 rpx; lines of 1 px stay.
 */
export const layoutUnits = (): Plugin => ({
  postcssPlugin: 'layout-units',
  Once(root) {
    const scaled = /[\\/]node_modules[\\/]vant[\\/]/.test(root.source?.input.file ?? '')
    root.walkDecls(decl => {
      if (decl.value.includes('rpx')) decl.value = outsideUrls(decl.value, rpx)
      else if (scaled && decl.value.includes('px')) {
        decl.value = outsideUrls(decl.value, part =>
          part.replace(PX, (whole, n: string) => (Math.abs(Number(n)) <= 1 ? whole : rpx(Number(n) * 2))),
        )
      }
    })
  },
})
