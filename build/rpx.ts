import type { Plugin } from 'postcss'
import { rpx } from '../src/utils/ui/rpx.ts'

const PX = /(?<![\w.#-])(-?\d*\.?\d+)px\b/g

/** Applies `change` to everything outside `url(...)`. */
const outsideUrls = (text: string, change: (part: string) => string) =>
  text
    .split(/(url\([^)]*\))/)
    .map((part, i) => (i % 2 ? part : change(part)))
    .join('')

/**
 * Converts rpx (750 to the screen's width) and dvh, which older browsers lack. Vant is designed for 375 px, so there
 * 1 px becomes 2 rpx; 1 px borders stay.
 */
export const layoutUnits = (): Plugin => ({
  postcssPlugin: 'layout-units',
  Once(root) {
    const scaled = /[\\/]node_modules[\\/]vant[\\/]/.test(root.source?.input.file ?? '')
    root.walkDecls(decl => {
      if (decl.prop !== '--dvh' && /rpx|dvh/.test(decl.value)) decl.value = outsideUrls(decl.value, rpx)
      else if (scaled && decl.value.includes('px')) {
        decl.value = outsideUrls(decl.value, part =>
          part.replace(PX, (whole, n: string) => (Math.abs(Number(n)) <= 1 ? whole : rpx(Number(n) * 2))),
        )
      }
    })
  },
})

/** Characters of the icon font say nothing to a screen reader. Older browsers don't know the form with a spoken text. */
export const silentIcons = (): Plugin => ({
  postcssPlugin: 'silent-icons',
  Once(root) {
    root.walkDecls('content', decl => {
      if (/^'\\e\w{3}'$/.test(decl.value)) decl.cloneAfter({ value: `${decl.value} / ''` })
    })
  },
})
