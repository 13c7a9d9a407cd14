// Finds what the built app uses although the oldest phones it supports lack it.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import data from '@mdn/browser-compat-data/forLegacyNode'
import { parse } from 'acorn'
import postcss from 'postcss'
import { built } from './build.mjs'
import { main, UserError } from './steps.mjs'

const OLDEST = { safari_ios: ['iOS', 15.4], chrome_android: ['Chromium', 105] }

/** What may stay, by its reason. A property stands for all its values. */
const HARMLESS = {
  'Without it, the page is only plainer':
    'content-visibility contain-intrinsic-height field-sizing overflow-anchor overscroll-behavior overscroll-behavior-x round() scrollbar-width text-wrap text-wrap-style @starting-style',
  'Needs a mouse': 'cursor resize ::selection',
  'Only iOS needs it': '-webkit-touch-callout',
  'Grids have always known its values': 'align-content place-items place-self',
  'Every caller tests for it': 'requestIdleCallback',
}
const harmless = new Set(Object.values(HARMLESS).join(' ').split(' '))

/** The versions that a feature needs, or nothing if the oldest phones have it. */
function needs(feature) {
  const versions = Object.entries(OLDEST).map(([browser, [system, oldest]]) => {
    const supports = [feature?.__compat?.support[browser] ?? { version_added: '1' }].flat()
    const added = supports
      .filter(({ prefix, alternative_name, flags }) => !prefix && !alternative_name && !flags)
      .map(({ version_added }) => parseFloat(String(version_added).replace('≤', '')) || Infinity)
    const first = Math.min(...added)
    return first > oldest && (first === Infinity ? `another system than ${system}` : `${system} ${first}`)
  })
  return versions.filter(Boolean).join(' and ')
}

const { api, css, javascript } = data
const classes = new Map(Object.entries({ ...javascript.builtins, ...api }))

/** Members that only newer phones know, by name: a call doesn't tell the class of its object. */
const newMembers = new Map()
const members = [...classes].flatMap(([owner, features]) =>
  needs(features) ? [] : Object.entries(features).map(([name, feature]) => [name, feature, `${owner}.${name}`]),
)
for (const [name, feature, title] of members.reverse()) if (needs(feature)) newMembers.set(name, [title, feature])
for (const [name, feature] of members) if (!needs(feature)) newMembers.delete(name)

const cssFunctions = new Map()
function addFunctions(types) {
  for (const [name, type] of Object.entries(types).filter(([, one]) => one.__compat)) {
    cssFunctions.set(name.replace('-function', ''), type)
    addFunctions(type)
  }
}
addFunctions(css.types)

function checkValue(property, value, use) {
  const plain = value.replace(/url\(.*?\)|(["']).*?\1/g, '')
  for (const [word, called, unit] of plain.matchAll(/([a-z-]+)\(|\d([a-z]+)|[a-z-]+/g)) {
    if (called) use(`${word})`, cssFunctions.get(called))
    else if (unit) use(unit, css.types.length[/^[dls]v/.test(unit) ? 'viewport_percentage_units_dynamic' : unit])
    else use(`${property}: ${word}`, css.properties[property]?.[word])
  }
}

function checkStyles(source, use) {
  const root = postcss.parse(source)
  root.walkAtRules('supports', rule => void (rule.params.startsWith('not') || rule.remove()))
  root.walkAtRules(({ name, params }) => {
    use(`@${name}`, css['at-rules'][name])
    if (name !== 'media') return
    for (const [word] of params.matchAll(/[a-z-]+|[<>]/g))
      use(`@media ${word}`, css['at-rules'].media[/[<>]/.test(word) ? 'range_syntax' : word])
  })
  root.walkRules(({ selector }) => {
    for (const [word, name] of selector.matchAll(/::?([a-z-]+)/g)) use(word, css.selectors[name])
  })
  root.walkDecls(decl => {
    const above = decl.parent.nodes.slice(0, decl.parent.index(decl))
    if (above.some(({ prop }) => prop?.replace('-webkit-', '') === decl.prop)) return // older phones take that one
    use(decl.prop, css.properties[decl.prop])
    checkValue(decl.prop, decl.value, use)
  })
}

function walk(node, visit, parent = {}) {
  if (visit(node, parent) === false) return
  for (const key in node) for (const child of [node[key]].flat()) if (child?.type) walk(child, visit, node)
}

/** A name, a string, or a template with 0 for what it inserts. */
const text = node => String(node?.name ?? node?.value ?? node?.quasis?.map(part => part.value.cooked).join('0') ?? '')

/** Whether a method only calls another object's of the same name: Vue has its own `toSorted`, which needs the browser's. */
const passesOn = (method, source) => source.slice(method.start, method.end).includes(`.${text(method.key)}(`)

/** The new members that objects of the app's own have, and those that its polyfills add to the browser's classes. */
function namesIn(scripts) {
  const own = new Set()
  const polyfills = new Set()
  for (const { ast, source } of scripts)
    walk(ast, node => {
      if (node.key && newMembers.has(text(node.key)) && !passesOn(node, source)) own.add(text(node.key))
      const [target, name, value] = node.arguments ?? []
      if (value && (target.property?.name === 'prototype' || classes.has(target.name))) polyfills.add(text(name))
    })
  return { own, polyfills }
}

function checkScript({ ast, source }, own, use) {
  walk(ast, (node, parent) => {
    // What is missing reads as undefined, which the app may test for. Going on from there fails.
    const isNeeded = (parent.callee === node || parent.object === node) && !parent.optional
    if (node.type === 'Identifier' && isNeeded) use(node.name, classes.get(node.name) ?? api.Window[node.name])
    if (node.type === 'MemberExpression' && isNeeded) {
      const name = text(node.property)
      const object = node.object.name ?? ''
      const owner = classes.get(object) ?? classes.get(object.replace(/^./, first => first.toUpperCase()))
      if (owner) use(`${object}.${name}`, owner[`${name}_static`] ?? owner[name])
      else if (newMembers.has(name) && !own.has(name)) use(...newMembers.get(name))
    }
    if (node.key) {
      const name = text(node.key)
      if (newMembers.has(name) && passesOn(node, source)) return false
      use(`HTMLElement.${name}`, api.HTMLElement[name]) // an attribute in a template
      const property = name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`) // an inline style
      if (css.properties[property] && !name.includes('-')) checkValue(property, text(node.value), use)
    }
    if (node.type === 'StaticBlock') use('static {}', javascript.classes.static.initialization_blocks)
    if (/\(\?<[=!]/.test(node.regex?.pattern ?? text(node)))
      use('(?<= in a regular expression', javascript.regular_expressions.lookbehind_assertion)
  })
}

function parseScript(file, source) {
  try {
    return { file, source, ast: parse(source, { ecmaVersion: 2022, sourceType: 'module' }) }
  } catch ({ message }) {
    throw new UserError(`${file}: ${message}. The oldest phones know JavaScript up to ES2022.`)
  }
}

/** @param {Record<string, string>} files the text of each script and style sheet, by its name */
export function newFeatures(files) {
  const scripts = Object.entries(files)
    .filter(([file]) => file.endsWith('.js'))
    .map(([file, source]) => parseScript(file, source))
  const { own, polyfills } = namesIn(scripts)
  const found = new Set()
  const useIn = file => (name, feature) => {
    const isCovered = polyfills.has(name.split('.').pop()) || harmless.has(name) || harmless.has(name.split(':')[0])
    if (!isCovered && needs(feature)) found.add(`${file}: ${name} needs ${needs(feature)}`)
  }
  for (const script of scripts) checkScript(script, own, useIn(script.file))
  for (const file in files) if (file.endsWith('.css')) checkStyles(files[file], useIn(file))
  return [...found]
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  await main(async () => {
    const folder = await built('app')
    const names = readdirSync(folder, { recursive: true }).filter(name => /\.(js|css)$/.test(name))
    const found = newFeatures(Object.fromEntries(names.map(name => [name, readFileSync(join(folder, name), 'utf8')])))
    if (found.length)
      throw new UserError(
        `${found.join('\n')}\n\nThe app supports iOS 15.4 and Chromium 105. Use something older, put an older value above it, test for it ("?.()", "@supports"), or add it to src/polyfills.ts. If it does no harm, list it in scripts/baseline.mjs.`,
      )
  })
}
