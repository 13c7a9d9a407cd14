import { mergeConfig } from 'vite'
import app from '../../../vite.config.ts'

/** A small app of pages that only the shell's tests open. */
export default mergeConfig(app, { root: import.meta.dirname, base: '/' })
