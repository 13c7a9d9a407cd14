import { createHash } from 'node:crypto'
import { cpSync, existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { join } from 'node:path'
import { argv } from 'node:process'
import { pathToFileURL } from 'node:url'
import { installPackages } from './install.mjs'
import { at, main, run, UserError } from './steps.mjs'

const shared = ['build', 'vite.config.ts', 'package-lock.json']
const phone = [...shared, 'shell', 'uno.config.ts']

/** The build targets, with their sources and Vite arguments. */
const parts = {
  app: { sources: [...phone, 'src', 'index.html', 'public'], args: [] },
  // The same with the gallery of components at /dev.
  gallery: {
    sources: [...phone, 'src', 'index.html', 'public'],
    args: ['--mode', 'development'],
    env: { NODE_ENV: 'development' },
  },
  sandbox: { sources: [...shared, 'sandbox', 'src'], args: ['--config', 'build/sandbox.config.ts'] },
  shellTests: { sources: [...phone, 'tests/shell/app'], args: ['--config', 'tests/shell/app/vite.config.ts'] },
}

const HOUR = 3600_000

function fingerprint(sources) {
  const hash = createHash('sha256')
  const add = path => {
    const found = statSync(path, { throwIfNoEntry: false })
    if (found?.isDirectory()) for (const name of readdirSync(path).sort()) add(join(path, name))
    else if (found && !path.endsWith('.test.ts'))
      hash.update(path.slice(at().length)).update('\0').update(readFileSync(path)).update('\0')
  }
  for (const source of sources) add(at(source))
  return hash.digest('hex').slice(0, 12)
}

/**
 * Builds a target if its sources changed and returns its folder. The folder is named by the sources' hash, so a rebuild
 * never disturbs a running server.
 */
export async function built(part) {
  const { sources, args, env = { NODE_ENV: 'production' } } = parts[part]
  const state = fingerprint(sources)
  const folder = at('dist', `${part}-${state}`)
  if (!existsSync(folder)) {
    console.log(`Building ${part} ...`)
    const draft = `${folder}.${process.pid}`
    const vite = [
      at('node_modules/vite/bin/vite.js'),
      'build',
      ...args,
      '--outDir',
      draft,
      '--emptyOutDir',
      '--logLevel',
      'warn',
      '--bypass-lock',
    ]
    const { code, output } = await run(process.execPath, vite, { quiet: true, env })
    if (code) {
      rmSync(draft, { recursive: true, force: true })
      const reason = output.replace(/^ +at .*\n?/gm, '').trim()
      throw new UserError(`${reason}\n\nThe build of "${part}" failed: see the error above.`)
    }
    if (fingerprint(sources) !== state) return draft // the sources changed during the build
    try {
      renameSync(draft, folder)
    } catch (error) {
      rmSync(draft, { recursive: true, force: true })
      if (!existsSync(folder)) throw error // otherwise a concurrent build got there first
    }
  }
  utimesSync(folder, new Date(), new Date())
  for (const name of readdirSync(at('dist')).filter(one => one.startsWith(`${part}-`))) {
    // A concurrent build may just have deleted it.
    if (statSync(at('dist', name), { throwIfNoEntry: false })?.mtimeMs < Date.now() - HOUR)
      rmSync(at('dist', name), { recursive: true, force: true })
  }
  return folder
}

if (import.meta.url === pathToFileURL(argv[1] ?? '').href) {
  await main(async () => {
    await installPackages()
    // The numbered folders are for the scripts, which delete old ones.
    const site = at('dist', 'site')
    rmSync(site, { recursive: true, force: true })
    cpSync(await built('app'), site, { recursive: true })
    console.log(`The app is in ${site}`)
  })
}
