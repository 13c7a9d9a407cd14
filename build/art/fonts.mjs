/** Generates the app's two fonts: `iconfont` from the icon set, and `D_DIN`, an open typeface subset to digits. */
import { readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import opentype from 'opentype.js'
import subsetFont from 'subset-font'
import svgpath from 'svgpath'

const { icons } = createRequire(import.meta.url)('@iconify-json/ph/icons.json')
const barlow = weight =>
  readFileSync(new URL(`node_modules/@fontsource/barlow/files/barlow-latin-${weight}-normal.woff`, import.meta.url))

/** Code points used in templates. Icons used by class (`i-ph-heart`) need none. */
const GLYPHS = {
  E606: 'magnifying-glass',
  E608: 'caret-right',
  E60D: 'check-bold',
  E60F: 'map-pin',
  E654: 'pencil-simple-line', // answers to a question
  E655: 'user-plus',
  E656: 'chat-circle-dots',
  E657: 'heart',
  E658: 'heart-fill',
  E659: 'play-fill',
  E662: 'share-network',
  E686: 'crown-simple-fill', // the member programme; its levels follow
}
const LEVELS = { E683: 'M1', E680: 'M2', E685: 'V1', E682: 'V2', E684: 'V3', E681: 'V4', E67F: 'V5' }

const EM = 1000
const ASCENDER = 880

function iconPath(name) {
  const path = new opentype.Path()
  for (const [, d] of icons[name].body.matchAll(/ d="([^"]+)"/g)) {
    svgpath(d)
      .unshort()
      .unarc()
      .abs()
      .scale(EM / 256, -EM / 256)
      .translate(0, ASCENDER)
      .iterate(([command, ...at], _, x, y) => {
        if (command === 'M') path.moveTo(...at)
        else if (command === 'L') path.lineTo(...at)
        else if (command === 'H') path.lineTo(at[0], y)
        else if (command === 'V') path.lineTo(x, at[0])
        else if (command === 'C') path.curveTo(...at)
        else if (command === 'Q') path.quadTo(...at)
        else path.close()
      })
  }
  return path
}

const parse = data => opentype.parse(Uint8Array.from(data).buffer)
const glyph = (char, path, advanceWidth = EM) =>
  new opentype.Glyph({ name: `u${char.codePointAt(0).toString(16)}`, unicode: char.codePointAt(0), advanceWidth, path })
const character = code => String.fromCodePoint(parseInt(code, 16))

/** Flips a glyph path: `getPath` returns y pointing down, fonts need it pointing up. */
function upright(path) {
  for (const command of path.commands) for (const y of ['y', 'y1', 'y2']) if (y in command) command[y] = -command[y]
  return path
}

async function write(familyName, [ascender, descender], glyphs) {
  const font = new opentype.Font({
    familyName,
    styleName: 'Regular',
    unitsPerEm: EM,
    ascender,
    descender,
    glyphs: [new opentype.Glyph({ name: '.notdef', advanceWidth: EM, path: new opentype.Path() }), ...glyphs],
  })
  const text = glyphs.map(({ unicode }) => String.fromCodePoint(unicode)).join('')
  writeFileSync(
    new URL(`../../public/static/font/${familyName}.woff2`, import.meta.url),
    await subsetFont(Buffer.from(font.toArrayBuffer()), text, { targetFormat: 'woff2' }),
  )
}

const bold = parse(barlow(700))
await write(
  'iconfont',
  [ASCENDER, ASCENDER - EM],
  [
    ...Object.entries(GLYPHS).map(([code, name]) => glyph(character(code), iconPath(name))),
    ...Object.entries(LEVELS).map(([code, level]) =>
      glyph(character(code), upright(bold.getPath(level, 0, 0, EM)), Math.round(bold.getAdvanceWidth(level, EM))),
    ),
  ],
)

// Tabular figures, so that a running countdown doesn't jitter.
const medium = parse(barlow(500))
const tabular = new Map(medium.substitution.getSingle('tnum').map(({ sub, by }) => [sub, by]))
await write(
  'D_DIN',
  [medium.ascender, medium.descender],
  [...'0123456789 .,:;+-−×/%~¥$()xwWkKVv"'].map(char => {
    const index = medium.charToGlyphIndex(char)
    const source = medium.glyphs.get(tabular.get(index) ?? index)
    return glyph(char, upright(source.getPath(0, 0, EM)), source.advanceWidth)
  }),
)
