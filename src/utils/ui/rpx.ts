const RPX = /(?<![\w.#-])(-?\d*\.?\d+)rpx\b/g
// A bare 0 would spoil a calc() around it.
const unit = (value: number | string) => (Number(value) === 0 ? '0px' : `calc(${Number(value)} * var(--rpx))`)

/** Layout units (750 make the screen's width) for inline styles, which no style sheet rule reaches: 88, '88rpx' or any text holding rpx. */
export const rpx = (value: number | string): string =>
  typeof value === 'number' ? unit(value) : value.replace(RPX, (_, n: string) => unit(n))
