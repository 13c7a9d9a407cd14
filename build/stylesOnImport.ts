import { existsSync, readFileSync } from 'node:fs'
import { posix, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'
import { iconSheet, iconShape } from './icons.ts'

const root = fileURLToPath(new URL('..', import.meta.url))
const ICONS = 'virtual:icons/'

/** Vant's icon names, mapped to the app's icon set. */
const GLYPHS: Record<string, string> = {
  arrow: 'caret-right',
  'arrow-left': 'caret-left',
  'arrow-up': 'caret-up',
  'arrow-down': 'caret-down',
  'arrow-double-left': 'caret-double-left',
  'arrow-double-right': 'caret-double-right',
  cross: 'x',
  close: 'x-circle',
  clear: 'x-circle-fill',
  success: 'check',
  checked: 'check-circle-fill',
  fail: 'warning-circle',
  plus: 'plus',
  minus: 'minus',
  star: 'star-fill',
  'star-o': 'star',
  search: 'magnifying-glass',
  'back-top': 'arrow-line-up',
  photo: 'image',
  'photo-fail': 'image-broken',
  photograph: 'camera',
  description: 'file-text',
}

/** The first screen's icons. They share one picture in the app's first style sheet: each one more delays the start. */
const FIRST_ICONS = `
  arrows-clockwise-bold caret-left caret-right chat-circle-dots chat-circle-dots-fill columns crown-simple-fill eye
  flame-fill game-controller game-controller-fill headset headset-fill house-simple house-simple-fill image image-broken
  lightning lightning-fill magnifying-glass map-pin-fill planet-fill play-circle-fill plus-bold rows squares-four-fill
  user user-check-fill user-fill`
  .trim()
  .split(/\s+/)

const glyphSheet = () =>
  Object.entries(GLYPHS)
    .map(([name, icon]) => `.van-icon-${name} { --icon: ${iconShape(icon)} }`)
    .join('\n')

/** The style sheets of the Vant components that a module imports. */
export function controlSheets(code: string): string[] {
  const names = [...code.matchAll(/import\s*\{([^}]*)\}\s*from\s*['"]vant['"]/g)]
    .flatMap(([, list]) => list!.split(','))
    .map(name => name.trim().split(/\s/)[0]!)
  return [
    ...new Set(
      names.flatMap(name => {
        const folder = `vant/es/${name.replace(/(?<!^)[A-Z]/g, '-$&').toLowerCase()}/style`
        const index = `${root}node_modules/${folder}/index.mjs`
        if (!/^[A-Z]/.test(name) || !existsSync(index)) return []
        return [...readFileSync(index, 'utf8').matchAll(/import "(.+?\.css)"/g)].map(([, sheet]) =>
          posix.join(folder, sheet!),
        )
      }),
    ),
  ]
}

/**
 * Adds the styles for `i-ph-heart` or `import { Popup } from 'vant'` to the chunk of the module that uses them. Our
 * overrides in src/styles/controls/<control>.css are appended to Vant's sheet.
 */
export const stylesOnImport = (): Plugin => ({
  name: 'styles-on-import',
  config: () => ({ optimizeDeps: { include: ['vant'] } }),
  resolveId: id => (id.startsWith(ICONS) ? `\0${id}` : undefined),
  load(id) {
    if (id.startsWith(`\0${ICONS}`)) return iconSheet(id.slice(id.lastIndexOf('/') + 1, -'.css'.length).split(','))
    const control = /\/node_modules\/vant\/es\/([\w-]+)\/(?:index|base)\.css$/.exec(id)?.[1]
    if (!control) return
    const ours = `${root}src/styles/controls/${control}.css`
    const known = existsSync(ours)
    if (known) this.addWatchFile(ours)
    return [control === 'icon' ? glyphSheet() : readFileSync(id, 'utf8'), known ? readFileSync(ours, 'utf8') : ''].join(
      '\n',
    )
  },
  transform(code, id) {
    if (process.env.VITEST || id.includes('/node_modules/') || !/\.(vue|ts)($|\?vue&type=(script|template))/.test(id))
      return
    const icons = [...new Set([...code.matchAll(/\bi-ph-([a-z\d-]+)/g)].map(([, name]) => name!))]
    const own = icons.filter(icon => !FIRST_ICONS.includes(icon))
    const sheets = [
      ...(own.length < icons.length ? [`${ICONS}first/${FIRST_ICONS.join()}.css`] : []),
      ...(own.length ? [`${ICONS}${relative(root, id.split('?')[0]!)}/${own.join()}.css`] : []),
      ...controlSheets(code),
    ]
    if (sheets.length)
      return { code: `${code}\n${sheets.map(sheet => `import ${JSON.stringify(sheet)}`).join('\n')}`, map: null }
  },
})
