import { defineConfig } from 'vite'

/** The stand-in services as one file for Node. */
export default defineConfig({
  publicDir: false,
  build: { ssr: 'sandbox/main.ts', target: 'node20' },
})
