import type { App } from 'vue'

/** The few components that nearly every page uses. Everything else is imported by folder. */
const components = {}

export function installGlobalComponents(app: App) {
  for (const [name, component] of Object.entries(components)) app.component(name, component as object)
}
