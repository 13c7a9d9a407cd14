import '../styles/base.css'
import 'virtual:uno.css'
import { createPinia } from 'pinia'
import { createShell, mountShell } from '@shell/app'
import { usePages } from '@shell/pages'
import { installBasics } from '../mixins/basics'
import { addFonts } from '../styles/fonts'
const app = createShell()
app.use(createPinia())
installBasics(app)
addFonts()
const all = import.meta.glob<{ default: object }>('./sections/*.vue')
usePages({ table: { '/look.html': { title: 'x' } }, moved: {}, entry: '/look.html', load: async () => (await all[`./sections/${new URLSearchParams(location.search).get('show')}.vue`]!()).default } as never)
void mountShell(app, { onLaunch() {}, onShow() {}, onHide() {} }, u => u)
