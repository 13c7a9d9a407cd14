import { defineConfig, presetIcons } from 'unocss'

export default defineConfig({
  presets: [presetIcons({ extraProperties: { display: 'inline-block', 'vertical-align': 'middle' } })],
  content: { pipeline: { include: [/\.vue($|\?)/, /\.ts($|\?)/], exclude: [/node_modules/, /\.test\.ts/, /sandbox/] } },
})
