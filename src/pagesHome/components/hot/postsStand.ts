const PATIENCE = 1000

let settle = () => {}
/** The first posts are on the screen, or take too long. What else the page shows comes after them. */
export const postsStand = new Promise<void>(resolve => {
  settle = resolve
  setTimeout(resolve, PATIENCE)
})
/** To be called when the posts are there: the next frame shows them. */
export const postsCame = () => requestAnimationFrame(() => setTimeout(settle))
