// Checks what ESLint cannot see in one file at a time: cycles of value imports, the names of folders, and that each
// route has its page.
import { readdirSync, readFileSync } from 'node:fs'
import { posix } from 'node:path'
import { pathToFileURL } from 'node:url'
import { at } from './steps.mjs'

const ROOTS = ['src', 'shell', 'sandbox']
const ALIASES = { '@/': 'src/', '@shell/': 'shell/' }
// `import type` is erased and `import()` runs later, so neither can meet a module that is half initialised.
const VALUE_IMPORT = /^(?:import|export) (?!type )(?:[\w\s{},*$]+ from )?'([^']+)'/gm

/** @param {Map<string, string>} sources the text of each module, by its path */
function importGraph(sources) {
  const resolve = (from, specifier) => {
    const alias = Object.keys(ALIASES).find(prefix => specifier.startsWith(prefix))
    if (!alias && !specifier.startsWith('.')) return []
    const path = alias ? specifier.replace(alias, ALIASES[alias]) : posix.join(posix.dirname(from), specifier)
    return [path, `${path}.ts`, posix.join(path, 'index.ts')].find(file => sources.has(file)) ?? []
  }
  return new Map(
    [...sources].map(([file, text]) => [file, [...text.matchAll(VALUE_IMPORT)].flatMap(m => resolve(file, m[1]))]),
  )
}

/** @param {Map<string, string>} sources @returns {string[][]} each cycle, from a module back to itself */
export function findCycles(sources) {
  const graph = importGraph(sources)
  const visited = new Set()
  const cycles = []
  const visit = (file, trail) => {
    if (trail.includes(file)) cycles.push([...trail.slice(trail.indexOf(file)), file])
    if (visited.has(file)) return
    visited.add(file)
    for (const next of graph.get(file)) visit(next, [...trail, file])
  }
  for (const file of graph.keys()) visit(file, [])
  return cycles
}

/** Folders are lower camel case, except those that a page's route passes through. */
export function misnamedFolders(files, routes) {
  const folders = new Set(files.flatMap(file => [...file.matchAll(/\//g)].map(({ index }) => file.slice(0, index))))
  return [...folders].filter(
    folder =>
      !/^([a-z][a-zA-Z0-9]*|__mocks__)$/.test(posix.basename(folder)) &&
      !routes.some(route => `src${route}`.startsWith(`${folder}/`)),
  )
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const list = root =>
    readdirSync(at(root), { recursive: true })
      .map(file => `${root}/${file.replaceAll('\\', '/')}`)
      .filter(file => /\.(ts|vue|css)$/.test(file))
  const sources = new Map(ROOTS.flatMap(list).map(file => [file, readFileSync(at(file), 'utf8')]))
  const routes = sources.get('src/app.config.ts').match(/(?<=')\/[\w/-]+(?=': page\()/g)
  const problems = [
    ...routes.filter(route => !sources.has(`src${route}.vue`)).map(route => `No page file: src${route}.vue`),
    ...findCycles(sources).map(cycle => `Import cycle: ${cycle.join(' → ')}`),
    ...misnamedFolders([...sources.keys(), ...list('tests')], routes).map(folder => `Not lower camel case: ${folder}`),
  ]
  for (const problem of problems) console.error(problem)
  process.exitCode = problems.length ? 1 : 0
}
