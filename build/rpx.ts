import type { Plugin } from 'postcss'

const RPX = /(?<![\w.#-])(-?\d*\.?\d+)rpx\b/g
const PX = /(?<![\w.#-])(-?\d*\.?\d+)px\b/g

const unit = (value: number) => value === 0 ? '0' : `calc(${value} * var(--rpx))`

/** Every length but `url(...)`. */
const outsideUrls = (text: string, change: (part: string) => string) =>
  text.split(/(url\([^)]*\))/).map((part, i) => i % 2 ? part : change(part)).join('')

/**
 * Layout units: 750 of them make the screen's width. The control package is drawn for a width of 375 px,
 * so in its files 1 px is 2 rpx; lines of 1 px stay.
 */
export const layoutUnits = (): Plugin => ({
  postcssPlugin: 'layout-units',
  Once(root) {
    const scaled = /[\\/]node_modules[\\/]vant[\\/]/.test(root.source?.input.file ?? '')
    root.walkDecls(decl => {
      if (decl.value.includes('rpx')) decl.value = decl.value.replace(RPX, (_, n: string) => unit(Number(n)))
      else if (scaled && decl.value.includes('px')) {
        decl.value = outsideUrls(decl.value, part => part.replace(PX, (whole, n: string) => Math.abs(Number(n)) <= 1 ? whole : unit(Number(n) * 2)))
      }
    })
  },
})
