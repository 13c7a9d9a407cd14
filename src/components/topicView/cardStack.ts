/** Whether a drag (px, ms) is long or fast enough to swipe the card away. */
export const isThrow = (distance: number, time: number, screenWidth: number) =>
  Math.abs(distance) > screenWidth / 4 || Math.abs(distance) / time > 0.6

/** The top card's style while it is dragged or leaving. */
export function getStyle(offsetX: number, screenWidth: number) {
  const away = Math.abs(offsetX) / screenWidth / 2
  return { transform: `translateX(${offsetX}px) scale(${1 - away}) rotate(${0.03 * offsetX}deg)`, opacity: 1 - away }
}
