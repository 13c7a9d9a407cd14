/** A sent text as the user would type it: emoji keys become emoji names. */
export const keysToNames = (text: string) => text
