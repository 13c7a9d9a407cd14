import { mergeConfig } from 'vite'
import app from '../../vite.config.ts'

/** The home screen as static markup: the baseline for the app's speed. */
export default mergeConfig(app, { root: import.meta.dirname, publicDir: false })
