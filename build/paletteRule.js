import { readFileSync } from 'node:fs'

const theme = readFileSync(new URL('../shell/theme.css', import.meta.url), 'utf8')
// Six digits only: white has two roles, and a short code is as likely part of a one-off picture.
const variables = new Map([...theme.matchAll(/(--color-[\w-]+): (#\w{6});/g)].map(([, name, hex]) => [hex, name]))

/** ESLint rule: a component's styles name palette colours by their variables. */
export const paletteRule = {
  meta: { fixable: 'code' },
  create: context => ({
    Program() {
      const { sourceCode } = context
      for (const { 0: hex, index } of sourceCode.text.matchAll(/#\w{6}\b(?<=^<style[^]*)/gm)) {
        const name = variables.get(hex.toLowerCase())
        if (!name) continue
        context.report({
          loc: sourceCode.getLocFromIndex(index),
          message: `Use var(${name}) instead of ${hex}.`,
          fix: fixer => fixer.replaceTextRange([index, index + hex.length], `var(${name})`),
        })
      }
    },
  }),
}
