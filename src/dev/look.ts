import '../styles/base.css'
import 'virtual:uno.css'
import { createShell, mountShell } from '@shell/app'
import { usePages } from '@shell/pages'
const app = createShell()
usePages({ table: { '/look.html': { title: 'x' } }, moved: {}, entry: '/look.html', load: async () => (await import('./style.vue')).default } as never)
void mountShell(app, { onLaunch() {}, onShow() {}, onHide() {} }, u => u)
