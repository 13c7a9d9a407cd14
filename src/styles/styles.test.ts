import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'

const generator = await createGenerator(config)
const css = async (classes: string) => (await generator.generate(classes, { preflights: false })).css
const units = (n: number) => `calc(${n} * var(--rpx))`

it.each(
  Object.entries({
    w120: `width:${units(120)}`,
    w1: 'width:1px',
    minH50p: 'min-height:50%',
    h100v: 'height:calc(100 * var(--dvh))',
    h100vw: `height:${units(750)}`,
    image60_40: `width:${units(60)};height:${units(40)}`,
    image100p: 'width:100%;height:100%',
    flex_between: 'display:flex;justify-content:space-between;align-items:center',
    flex_start_stretch: 'display:flex;justify-content:flex-start;align-items:stretch',
    flex_column_center_end: 'display:flex;justify-content:center;align-items:flex-end;flex-direction:column',
    flex_column2_start: 'display:flex;justify-content:space-between;align-items:flex-start;flex-direction:column',
    grid3: `display:grid;grid-template-columns:repeat(3, minmax(0, 1fr));column-gap:${units(10)}`,
    grid4_20: `display:grid;grid-template-columns:repeat(4, minmax(0, 1fr));gap:${units(20)}`,
    grid4_20_8: `display:grid;grid-template-columns:repeat(4, minmax(0, 1fr));gap:${units(8)} ${units(20)}`,
    grid5_120: `display:grid;grid-template-columns:repeat(5, ${units(120)});justify-content:space-between`,
    'gap-16': `gap:${units(16)}`,
    pdlr24: `padding-left:${units(24)};padding-right:${units(24)}`,
    mg0: 'margin:0px',
    'mgt-4': 'margin-top:-4px',
    'mgl-10': `margin-left:${units(-10)}`,
    font28: `font-size:${units(28)}`,
    fnW600: 'font-weight:600',
    lineh48: `line-height:${units(48)}`,
    lineh1_4: 'line-height:1.4',
    textOver1: 'overflow:hidden;text-overflow:ellipsis;white-space:nowrap',
    textOver3:
      'display:-webkit-box;overflow:hidden;-webkit-box-orient:vertical;-webkit-line-clamp:3;word-break:break-all',
    fontc28: 'color:var(--color-accent)',
    bgc3: 'background:var(--color-brand)',
    bgc_f1F1f1: 'background:#f1F1f1',
    borderrigth1: 'border-right:1px solid var(--color-border-strong)',
    bodr16_16_0_0: `border-radius:${units(16)} ${units(16)} 0px 0px`,
    boxshadow1: `box-shadow:0 ${units(2)} ${units(8)} rgba(0, 0, 0, .08)`,
    op5: 'opacity:0.5',
    touch18_0: `content:'';position:absolute;inset:${units(-18)} 0px`,
    'zindex-1': 'z-index:-1',
    posiA4: 'position:absolute;bottom:0;left:0',
    posiF4: 'position:fixed;z-index:var(--z-sticky);bottom:0;left:0;right:0',
  }),
)('%s', async (name, declarations) => {
  expect(await css(name)).toContain(`{${declarations};}`)
})

it('ships nothing for a number that a palette lacks, or a word that only looks like a class', async () => {
  expect(await css('fontc99 bgc0 border77 grid7 textOver6 w op11 bgc_xyz subBtns')).toBe('')
})

it('lets the narrower class win, whatever order an element names them in', async () => {
  const sheet = await css('pdl0 pdlr8 pd24 w200 subBtn')
  const order = ['.subBtn', '.w200', '.pd24', '.pdlr8', '.pdl0'].map(name => sheet.indexOf(name))
  expect(order).toEqual(order.toSorted((a, b) => a - b))
})

it('brings the animation that a named class plays, and no other', async () => {
  const sheet = await css('likedef')
  expect(sheet).toContain('@keyframes blackblink')
  expect(sheet).not.toContain('@keyframes blink')
})
