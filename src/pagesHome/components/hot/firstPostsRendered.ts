const TIMEOUT = 3000

let settle = () => {}
/** Resolves when the first posts are on the screen, or after a timeout. The rest of the page waits for it. */
export const firstPostsRendered = new Promise<void>(resolve => {
  settle = resolve
  setTimeout(resolve, TIMEOUT)
})
/** Call when the posts have loaded: the next frame paints them, and the one after it starts when that is done. */
export const onFirstPostsLoaded = () => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(settle)))
