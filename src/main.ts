import 'virtual:uno.css'
import { createShell, mountShell, closeSplash } from '@shell/app'
import { usePages } from '@shell/pages'
import { entryPage, movedPages, pageTable } from './app.config'
const files = import.meta.glob<{ default: import('vue').Component }>(['./pages*/**/*.vue', '!./**/components/**'])
usePages({ table: pageTable, moved: movedPages, entry: entryPage, load: async path => (await (files[`.${path}.vue`] ?? files['./pages/placeholder.vue']!)()).default })
await mountShell(createShell(), { onLaunch() {}, onShow() {}, onHide() {} }, u => u)
closeSplash()
