const RPX = /(?<![\w.#-])(-?\d*\.?\d+)rpx\b/g
// A unitless 0 is invalid inside calc().
const unit = (value: number | string) => (Number(value) === 0 ? '0px' : `calc(${Number(value)} * var(--rpx))`)

/** Converts rpx for inline styles, which PostCSS doesn't process: 88, '88rpx' or any text containing rpx. */
export const rpx = (value: number | string): string =>
  typeof value === 'number' ? unit(value) : value.replace(RPX, (_, n: string) => unit(n))
