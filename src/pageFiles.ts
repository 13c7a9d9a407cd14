import type { Component } from 'vue'
import { retryImport } from '@shell/retryImport'

type PageFile = { default: Component }
const files = {
  ...import.meta.glob<PageFile>(['./pages*/**/*.vue', './activity/**/*.vue', '!./**/components/**']),
  // The chat's routes contain "components", which the glob above excludes.
  ...import.meta.glob<PageFile>('./pages*/TUIKit/components/TUIChat/*.vue'),
}
if (import.meta.env.DEV) files['./dev.vue'] = () => import('./dev/components.vue')

/** A page's file is found by its path: "/pagesMy/about" is src/pagesMy/about.vue. Lint checks that it exists. */
export default async (path: string) => (await retryImport(files[`.${path}.vue`]!)).default
