import { parse, type Container } from 'postcss'
import type { Rule } from 'unocss'
import { rpx } from '../src/utils/ui/rpx.ts'

/** Turns a style sheet into on-demand rules: using a class emits its rules and the keyframes they reference. */
export function namedClasses(css: string): Rule[] {
  const classes = new Map<string, string>()
  const animations = new Map<string, string>()
  for (const node of (parse(css) as Container).nodes!) {
    if (node.type === 'atrule') animations.set(node.params, rpx(node.toString()))
    if (node.type !== 'rule') continue
    const name = /^\.([\w-]+)/.exec(node.selector)?.[1]
    if (!name || node.selectors.some(selector => !new RegExp(`^\\.${name}(?![\\w-])`).test(selector)))
      throw new Error(`"${node.selector}" must begin with one class`)
    classes.set(name, `${classes.get(name) ?? ''}${rpx(node.toString())}\n`)
  }
  return [...classes].map(([name, rules]): Rule => {
    const used = [...animations]
      .filter(([animation]) => new RegExp(`animation:[^;}]*\\b${animation}(?![\\w-])`).test(rules))
      .map(([, text]) => text)
    return [new RegExp(`^${name}$`), () => [rules, ...used].join('\n'), { layer: 'named' }]
  })
}
