import { readdir, readFile, stat, writeFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, gzip } from 'node:zlib'
import type { Plugin } from 'vite'

const TEXT = /\.(js|css|html|json|svg|ttf|otf)$/
const SMALLEST = 1000

/** Writes a .br and a .gz beside every text file, so that servers need not compress at run time. */
export const compress = (): Plugin => {
  let folder = ''
  return {
    name: 'compress',
    apply: (config, { command }) => command === 'build' && !config.build?.ssr,
    configResolved(config) {
      folder = resolve(config.root, config.build.outDir)
    },
    async writeBundle() {
      const names = await readdir(folder, { recursive: true })
      await Promise.all(
        names
          .filter(name => TEXT.test(name))
          .map(async name => {
            const file = join(folder, name)
            if ((await stat(file)).size < SMALLEST) return
            const text = await readFile(file)
            await Promise.all([
              promisify(brotliCompress)(text).then(small => writeFile(`${file}.br`, small)),
              promisify(gzip)(text, { level: 9 }).then(small => writeFile(`${file}.gz`, small)),
            ])
          }),
      )
    },
  }
}
