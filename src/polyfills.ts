/** What the oldest supported systems, iOS 15.4 and Chromium 105, lack. Imported before anything else. */
function add<Target extends object, Name extends keyof Target>(target: Target, name: Name, value: Target[Name]) {
  if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
}

add(Array.prototype, 'toSorted', function (this: unknown[], compare) {
  return [...this].sort(compare)
})
add(Array.prototype, 'toSpliced', function (this: unknown[], ...change: [number, number, ...unknown[]]) {
  const copy = [...this]
  copy.splice(...change)
  return copy
})

add(URL, 'canParse', (url, base) => {
  try {
    return !!new URL(url, base)
  } catch {
    return false
  }
})

add(
  CanvasRenderingContext2D.prototype,
  'roundRect',
  function (this: CanvasRenderingContext2D, x, y, width, height, radius) {
    const right = x + width
    const bottom = y + height
    const r = Number(radius)
    this.moveTo(x + r, y)
    this.arcTo(right, y, right, bottom, r)
    this.arcTo(right, bottom, x, bottom, r)
    this.arcTo(x, bottom, x, y, r)
    this.arcTo(x, y, right, y, r)
    this.closePath()
  },
)

// Without the property, a binding writes the attribute `inert="false"`, which styles take for true.
if (!('inert' in HTMLElement.prototype))
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    configurable: true,
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, value: boolean) {
      this.toggleAttribute('inert', value)
    },
  })
