import { defineConfig } from 'vite'

/** Bundles the sandbox into one file for Node. */
export default defineConfig({
  publicDir: false,
  build: { ssr: 'sandbox/main.ts', target: 'node20' },
})
