/*
 * Mounts the home screen alone, its props read once from `window.bare`, which must be set
 * beforehand.
 */
import { createApp } from 'vue'
import type { PostRecord } from '../../src/api/post'
import Home from './Home.vue'

declare global {
  interface Window {
    bare: { posts: PostRecord[]; columns: number }
  }
}
createApp(Home, window.bare).mount('#app')
