import { createRequire } from 'node:module'

const set = createRequire(import.meta.url)('@iconify-json/ph/icons.json') as { icons: Record<string, { body: string } | undefined> }

/** An icon of the set as a shape to be filled with a colour. */
export function iconShape(name: string): string {
  const icon = set.icons[name]
  if (!icon) throw new Error(`There is no icon "${name}" in the set`)
  const svg = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 256 256'>${icon.body.replaceAll('"', '\'').replaceAll(' fill=\'currentColor\'', '')}</svg>`
  return `url("data:image/svg+xml,${svg.replace(/[<>#%]/g, encodeURIComponent)}")`
}

const SHAPE = 'display: inline-block; flex: none; width: 1em; height: 1em; background-color: currentcolor; mask: var(--icon) center / 100% no-repeat; vertical-align: -.13em'

/** The rules of `i-ph-<name>`. Every other class outweighs them, so that any size and colour holds. */
export const iconSheet = (names: string[]) =>
  [`:where(${names.map(name => `.i-ph-${name}`).join()}) { ${SHAPE} }`, ...names.map(name => `.i-ph-${name} { --icon: ${iconShape(name)} }`)].join('\n')
