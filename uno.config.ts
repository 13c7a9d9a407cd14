import { readFileSync } from 'node:fs'
import { defineConfig } from 'unocss'
import { namedClasses } from './build/namedClasses.ts'
import { utilities } from './src/styles/utilities.ts'

const named = 'src/styles/named.css'

export default defineConfig({
  presets: [], // Without it the bundler plugin adds a preset, and words such as "resize" or "ring" become classes.
  rules: [...namedClasses(readFileSync(new URL(named, import.meta.url), 'utf8')), ...utilities],
  layers: { named: -1, default: 0 },
  configDeps: [named, 'src/styles/palette.ts', 'src/styles/utilities.ts'],
  content: { pipeline: { include: [/\.vue($|\?)/, /\.ts($|\?)/], exclude: [/node_modules/, /\.test\.ts/, /sandbox/] } },
})
