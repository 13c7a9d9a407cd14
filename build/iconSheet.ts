import presetIcons from '@unocss/preset-icons'
import { createGenerator } from 'unocss'

const drawn = createGenerator({ presets: [presetIcons({ extraProperties: { 'display': 'inline-block', 'vertical-align': 'middle', 'flex': 'none' } })] })

/** The rules of some icon classes (`i-ph-heart`). Every other class outweighs them, so that any size or colour holds. */
export async function iconSheet(classes: Iterable<string>, select = (name: string) => `:where(.${name})`): Promise<string> {
  const { css, matched } = await (await drawn).generate(new Set(classes), { preflights: false })
  return [...matched].reduce((sheet, name) => sheet.replace(`.${name}{`, () => `${select(name)}{`), css)
}
