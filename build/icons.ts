import { createRequire } from 'node:module'

const set = createRequire(import.meta.url)('@iconify-json/ph/icons.json') as {
  icons: Record<string, { body: string } | undefined>
}

const SIZE = 256
/** Between the icons of a row, so that a rounded position shows no neighbour. */
const GAP = 64

function bodyOf(name: string): string {
  const icon = set.icons[name]
  if (!icon) throw new Error(`There is no icon "${name}" in the set`)
  return icon.body.replaceAll('"', "'").replaceAll(" fill='currentColor'", '')
}

/** Stretched to its box: WebKit rounds width and height separately, and would shift an icon that keeps its shape. */
const picture = (width: number, body: string) =>
  `url("data:image/svg+xml,${`<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 ${width} ${SIZE}' preserveAspectRatio='none'>${body}</svg>`.replace(/[<>#%]/g, encodeURIComponent)}")`

/** An icon as a CSS mask image. */
export const iconShape = (name: string) => picture(SIZE, bodyOf(name))

const SHAPE =
  'display: inline-block; flex: none; width: 1em; height: 1em; background-color: currentcolor; mask: var(--icons) var(--icon) no-repeat; vertical-align: -.13em'

/**
 * The rules for `i-ph-<name>`, with zero specificity so that any class overrides size and colour. A module's icons
 * share one sprite, because the browser parses each SVG image as a separate document.
 */
export function iconSheet(names: string[]): string {
  const all = names.map(name => `.i-ph-${name}`).join()
  const width = (SIZE + GAP) * names.length - GAP
  const row = picture(
    width,
    names.map((name, i) => `<g transform='translate(${(SIZE + GAP) * i})'>${bodyOf(name)}</g>`).join(''),
  )
  const place = (i: number) =>
    `${names.length > 1 ? (i / (names.length - 1)) * 100 : 0}% 0 / ${(width / SIZE) * 100}% 100%`
  return [
    `:where(${all}) { ${SHAPE} }`,
    `${all} { --icons: ${row} }`,
    ...names.map((name, i) => `.i-ph-${name} { --icon: ${place(i)} }`),
  ].join('\n')
}
