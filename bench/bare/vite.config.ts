import { mergeConfig } from 'vite'
import app from '../../vite.config.ts'

/** The home screen with nothing behind it: what the app's speed is measured against. */
export default mergeConfig(app, { root: import.meta.dirname, publicDir: false })
