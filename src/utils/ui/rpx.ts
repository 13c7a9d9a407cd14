const LENGTH = /(^|[^\w.#-])(-?\d*\.?\d+)(rpx|dvh)\b/g
// A unitless 0 is invalid inside calc().
const unit = (value: number | string, name = 'rpx') =>
  Number(value) === 0 ? '0px' : `calc(${Number(value)} * var(--${name}))`

/**
 * Converts the units that not every browser knows, rpx and dvh, for inline styles, which PostCSS doesn't process: 88,
 * '88rpx' or any text containing them.
 */
export const rpx = (value: number | string): string =>
  typeof value === 'number'
    ? unit(value)
    : value.replace(LENGTH, (_, before: string, n: string, name: string) => before + unit(n, name))
