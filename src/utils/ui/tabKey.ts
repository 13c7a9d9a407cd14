/**
 * Outlines are for those who move with the Tab key. A browser would also draw one round the button to which a sheet
 * returns the focus after somebody has typed in it.
 */
export function watchTabKey() {
  const { classList } = document.documentElement
  addEventListener('keydown', ({ key }) => key === 'Tab' && classList.add('tabbing'), true)
  addEventListener('pointerdown', () => classList.remove('tabbing'), true)
}
