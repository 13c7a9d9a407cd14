import { FAINT, icon, INK, svg } from './drawing.mjs'

const triangle = (path, fill) =>
  `<path d="${path}" fill="${fill}" stroke="${fill}" stroke-width="2" stroke-linejoin="round"/>`
/** The two directions of an order. */
const arrows = (up, down) => svg(24, 24, triangle('M12 4l5.5 6h-11z', up), triangle('M12 20l5.5-6h-11z', down))

export const shop = {
  'order.png': svg(48, 48, icon('receipt', 24, 24, 48, INK)),
  'price-asc.png': arrows(INK, FAINT),
  'price-desc.png': arrows(FAINT, INK),
  'sort-icon.png': arrows(FAINT, FAINT),
}
