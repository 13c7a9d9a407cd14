const TIMEOUT = 1000

let settle = () => {}
/** Resolves when the first posts are rendered, or after a timeout. The rest of the page waits for it. */
export const firstPostsRendered = new Promise<void>(resolve => {
  settle = resolve
  setTimeout(resolve, TIMEOUT)
})
/** Call when the posts have loaded; the next frame shows them. */
export const onFirstPostsLoaded = () => requestAnimationFrame(() => setTimeout(settle))
