import { symbols, type CSSObject, type CSSValueInput, type Rule } from 'unocss'
import { rpx } from '../utils/ui/rpx.ts'
import { edges, backgrounds, shadows, textColours, textShadows } from './palette.ts'

const MAIN: Record<string, string> = {
  center: 'center',
  start: 'flex-start',
  end: 'flex-end',
  between: 'space-between',
  around: 'space-around',
}
const CROSS: Record<string, string> = {
  center: 'center',
  start: 'flex-start',
  end: 'flex-end',
  stretch: 'stretch',
  baseline: 'baseline',
}
const SIZES: Record<string, string> = {
  w: 'width',
  h: 'height',
  minW: 'min-width',
  maxW: 'max-width',
  minH: 'min-height',
  maxH: 'max-height',
}
const SPACES: Record<string, string> = { pd: 'padding', mg: 'margin' }
const SIDES: Record<string, string[]> = {
  '': [''],
  t: ['-top'],
  b: ['-bottom'],
  l: ['-left'],
  r: ['-right'],
  tb: ['-top', '-bottom'],
  lr: ['-left', '-right'],
}
const BORDERS: Record<string, string> = { '': '', top: '-top', bottom: '-bottom', left: '-left', rigth: '-right' }

const length = (n: string) => rpx(Number(n))

/** Of the parent, of the screen's height, of the screen's width: the screen is the phone's column. */
const share = (n: string, of: string) => (of === 'p' ? `${n}%` : of === 'vw' ? rpx(Number(n) * 7.5) : rpx(`${n}dvh`))

/** Classes for fewer sides come later and win: `pdlr24 pdl0` has no left padding. */
const spacing = ([, space, sides, n]: RegExpMatchArray): CSSObject =>
  Object.fromEntries(SIDES[sides!]!.map(side => [SPACES[space!]! + side, length(n!)]))

const flex = (main: string, cross = 'center'): CSSObject => ({
  display: 'flex',
  'justify-content': MAIN[main],
  'align-items': CROSS[cross],
})
const column: CSSObject = { display: 'flex', 'flex-direction': 'column' }
const columns = (count: string, width = 'minmax(0, 1fr)'): CSSObject => ({
  display: 'grid',
  'grid-template-columns': `repeat(${count}, ${width})`,
})

const oneLine: CSSObject = { overflow: 'hidden', 'text-overflow': 'ellipsis', 'white-space': 'nowrap' }
const clamp = (lines: string): CSSObject =>
  lines === '1'
    ? oneLine
    : {
        display: '-webkit-box',
        overflow: 'hidden',
        '-webkit-box-orient': 'vertical',
        '-webkit-line-clamp': lines,
        'word-break': 'break-all',
      }

const everywhere: CSSObject = { top: 0, right: 0, bottom: 0, left: 0 }
const CORNERS: Record<string, CSSObject> = {
  1: { top: 0, left: 0 },
  2: { top: 0, right: 0 },
  3: { bottom: 0, right: 0 },
  4: { bottom: 0, left: 0 },
  5: { top: '50%', left: '50%', transform: 'translate(-50%, -50%)' },
}
const SCREEN_EDGES: Record<string, CSSObject> = {
  1: { top: 0, left: 0, right: 0 },
  2: { top: 0, right: 0, bottom: 0 },
  3: { top: 0, bottom: 0, left: 0 },
  4: { bottom: 0, left: 0, right: 0 },
}

const from = (palette: Record<number, string>, n: string, declare: (value: string) => CSSObject) =>
  palette[Number(n)] && declare(rpx(palette[Number(n)]!))

/** `touch18_6` takes taps 18 above and below the element and 6 beside it, without taking room. */
const touchArea = ([, vertical, horizontal]: RegExpMatchArray): CSSValueInput[] => [
  { position: 'relative' },
  {
    [symbols.selector]: (selector: string) => `${selector}::after`,
    content: "''",
    position: 'absolute',
    inset: `${length(`-${vertical}`)} ${length(`-${horizontal ?? vertical}`)}`,
  },
]

const families: Rule[] = [
  [/^(w|h|minW|maxW|minH|maxH)(\d+)$/, ([, side, n]) => ({ [SIZES[side!]!]: length(n!) })],
  [/^(w|h|minW|maxW|minH|maxH)(\d+)(p|v|dv|vw)$/, ([, side, n, of]) => ({ [SIZES[side!]!]: share(n!, of!) })],
  [/^image(\d+)(?:_(\d+))?$/, ([, w, h]) => ({ width: length(w!), height: length(h ?? w!) })],

  [
    /^flex_(center|start|end|between|around)(?:_(center|start|end|stretch|baseline))?$/,
    ([, main, cross]) => flex(main!, cross),
  ],
  [
    /^flex_column_(center|start|end|between|around)(?:_(center|start|end|stretch|baseline))?$/,
    ([, main, cross]) => ({ ...flex(main!, cross), ...column }),
  ],
  [
    /^flex_column2(?:_(center|start|end|stretch|baseline))?$/,
    ([, cross]) => ({ ...flex('between', cross), ...column }),
  ],

  [/^grid([2-6])$/, ([, count]) => ({ ...columns(count!), 'column-gap': rpx(10) })],
  [
    /^grid([2-6])_(\d+)(?:_(\d+))?$/,
    ([, count, gap, rows]) => ({ ...columns(count!), gap: rows ? `${length(rows)} ${length(gap!)}` : length(gap!) }),
  ],
  [/^gap-(\d+)$/, ([, n]) => ({ gap: length(n!) })],

  ...[/^(pd|mg)()(\d+)$/, /^(pd|mg)(tb|lr)(\d+)$/, /^(pd|mg)([tblr])(\d+)$/].map((family): Rule => [family, spacing]),
  [/^mgt-(\d+)$/, ([, n]) => ({ 'margin-top': `-${n}px` })],

  [/^font(\d+)$/, ([, n]) => ({ 'font-size': length(n!) })],
  [/^fnW(\d+)$/, ([, n]) => ({ 'font-weight': n })],
  [/^lineh(\d+)$/, ([, n]) => ({ 'line-height': length(n!) })],
  [/^textOver([1-5])$/, ([, n]) => clamp(n!)],

  [/^fontc(\d+)$/, ([, n]) => from(textColours, n!, color => ({ color }))],
  [/^bgc(\d+)$/, ([, n]) => from(backgrounds, n!, background => ({ background }))],
  [/^bgc_([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i, ([, digits]) => ({ background: `#${digits}` })],
  [
    /^border(top|bottom|left|rigth|)(\d+)$/,
    ([, side, n]) => from(edges, n!, colour => ({ [`border${BORDERS[side!]}`]: `1px solid ${colour}` })),
  ],
  [/^bodr(\d+)$/, ([, n]) => ({ 'border-radius': length(n!) })],
  [/^bodr(\d+)_(\d+)_(\d+)_(\d+)$/, ([, ...corners]) => ({ 'border-radius': corners.map(n => length(n!)).join(' ') })],
  [/^boxshadow(\d+)$/, ([, n]) => from(shadows, n!, shadow => ({ 'box-shadow': shadow }))],
  [/^textshadow(\d+)$/, ([, n]) => from(textShadows, n!, shadow => ({ 'text-shadow': shadow }))],
  [/^op(\d|10)$/, ([, n]) => ({ opacity: Number(n) / 10 })],
  [/^touch(\d+)(?:_(\d+))?$/, touchArea],
  [/^zindex(\d+)$/, ([, n]) => ({ 'z-index': n })],
  [/^posiA([1-5])$/, ([, corner]) => ({ position: 'absolute', ...CORNERS[corner!] })],
  [/^posiF([1-4])$/, ([, edge]) => ({ position: 'fixed', 'z-index': 'var(--z-sticky)', ...SCREEN_EDGES[edge!] })],
]

/** Static classes. They come after the families and win where both match. */
const words: Record<string, CSSObject> = {
  w1: { width: '1px' },
  image100p: { width: '100%', height: '100%' },

  flex: { display: 'flex' },
  flex_between2: { ...flex('between'), 'flex-wrap': 'wrap', 'align-content': 'space-between' },
  flex_column: column,
  'flex-column': column,
  // Without the minimum a long word in it would push its neighbours out.
  flex1: { flex: 1, 'min-width': 0 },
  flex5: { flex: '0 0 18%' },
  flex25: { flex: 0.3 },
  flex_shrink0: { 'flex-shrink': 0 },
  flex_wrap: { 'flex-wrap': 'wrap' },
  flex_flow: { 'flex-flow': 'row wrap' },
  flex_direction: { 'flex-direction': 'column' },

  grid2_16_post: { ...columns('2'), 'column-gap': rpx(16), 'grid-auto-rows': '1px', 'grid-auto-flow': 'row dense' },
  grid5_120: { ...columns('5', rpx(120)), 'justify-content': 'space-between' },

  'mgl-10': { 'margin-left': rpx(-10) },
  mga: { margin: 'auto' },
  'mgl-auto': { 'margin-left': 'auto' },

  fnWbold: { 'font-weight': 'bold' },
  fnWno: { 'font-weight': 'normal' },
  letter2: { 'letter-spacing': rpx(2) },
  lineh1: { 'line-height': 1 },
  lineh1_4: { 'line-height': 1.4 },
  lineh1_5: { 'line-height': 1.5 },
  'text-over-1': oneLine,
  nowrap: { 'white-space': 'nowrap' },
  textC: { 'text-align': 'center' },
  textR: { 'text-align': 'right' },
  textLine: { 'text-decoration': 'line-through' },
  textUnder: { 'text-decoration': 'underline' },
  'preserve-whitespace': { 'white-space': 'pre-wrap' },
  wordBreak: { 'word-break': 'break-all' },
  italic: { 'font-style': 'italic' },
  textStroke: { '-webkit-text-stroke': '1px currentcolor' },
  Arial: { 'font-family': 'Arial, sans-serif' },

  bgcT: { background: 'transparent' },
  borderT: { border: '1px solid transparent' },
  border1_white: { border: '1px solid var(--color-surface)' },
  borderbottom: { 'border-bottom': '.5px solid var(--color-divider)' },
  gray_bord: { 'border-bottom': `${rpx(8)} solid var(--color-divider)` },
  bdr50: { 'border-radius': '50%' },
  'zindex-1': { 'z-index': -1 },

  posiR: { position: 'relative' },
  posiA: { position: 'absolute' },
  posiF: { position: 'fixed' },
  posiS: { position: 'sticky', top: 0, 'z-index': 'var(--z-sticky)' },
  posiS150: { position: 'sticky', top: rpx(150), 'z-index': 'var(--z-sticky)' },
  posiFall: { position: 'fixed', ...everywhere },
  a_box: { position: 'absolute', ...everywhere },

  transi: { transition: 'all .3s' },
  transi1: { transition: 'all .1s' },
  transi2: { transition: 'all .2s linear' },
  transout: { transition: 'all .15s ease-out' },
  rotate180: { transform: 'rotate(180deg)' },
  scale72: { transform: 'scale(.72)' },
  gray: { filter: 'grayscale(1)' },

  block: { display: 'block' },
  inblock: { display: 'inline-block' },
  inline: { display: 'inline' },
  vertical: { 'vertical-align': 'middle' },
  over: { overflow: 'hidden' },
  over_a: { overflow: 'auto' },
  over_x: { overflow: 'auto hidden' },
  over_y: { overflow: 'hidden auto' },
  scrollX: { overflow: 'auto hidden', 'white-space': 'nowrap' },
  box_sizing: { 'box-sizing': 'border-box' },
  userSelect: { 'user-select': 'none' },
  'user-select': { 'user-select': 'text' },
}

/**
 * Templates use these for spacing, size and flex or grid layout. Colour, borders, position and state
 * belong in the component's scoped CSS, which outweighs any utility class.
 */
export const utilities: Rule[] = [...families, ...Object.entries(words)]
