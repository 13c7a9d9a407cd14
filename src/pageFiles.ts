import type { Component } from 'vue'

type PageFile = { default: Component }
const files = {
  ...import.meta.glob<PageFile>(['./pages*/**/*.vue', './activity/**/*.vue', '!./**/components/**']),
  // The chat's routes contain "components", which the glob above excludes.
  ...import.meta.glob<PageFile>('./pages*/TUIKit/components/TUIChat/*.vue'),
}
const placeholder = files['./pages/placeholder.vue']!
const gallery = import.meta.env.DEV ? () => import('./dev/components.vue') : placeholder

/** A page's file is found by its path: "/pagesMy/about" is src/pagesMy/about.vue. */
export const loadPage = async (path: string) =>
  (await (path === '/dev' ? gallery : (files[`.${path}.vue`] ?? placeholder))()).default
