/** One of this package's pictures, by its name. */
export const pictureOf = (name: string) => `/pagesContract/static/images/${name}.png`
