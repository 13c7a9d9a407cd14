import type { Plugin } from 'vite'

/** The entry page is preloaded in parallel with the core. */
const PAGE = '/src/pages/post/post.vue'

export const firstPage = (): Plugin => ({
  name: 'first-page',
  transformIndexHtml: {
    order: 'post',
    handler(_, { bundle = {} }) {
      const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
      const core = chunks.find(({ isEntry }) => isEntry)
      const needed = new Set<string>()
      const add = (name: string) => {
        const chunk = chunks.find(({ fileName }) => fileName === name)
        if (!chunk || chunk === core || needed.has(name)) return
        needed.add(name)
        for (const css of chunk.viteMetadata?.importedCss ?? []) needed.add(css)
        chunk.imports.forEach(add)
      }
      const page = chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(PAGE))
      if (page) add(page.fileName)
      return [...needed].map(name => ({
        tag: 'link',
        attrs: name.endsWith('.css')
          ? { rel: 'preload', as: 'style', href: `/${name}`, crossorigin: true }
          : { rel: 'modulepreload', href: `/${name}`, crossorigin: true },
        injectTo: 'head' as const,
      }))
    },
  },
})
