const ADDRESS =
  /(https?:\/\/)?([a-z\d.]+\.[a-z]+|\d{1,3}(\.\d{1,3}){3})(:\d+)?(\/[\w%/.-]*)?(\?[\w=&%-]*)?(#[\w=&%-]*)?/i

/** The web address in a pasted share text. One with a scheme wins over a title's "v2.beta" or "Mr.Right". */
export function findVideoLink(text: string): string | undefined {
  const scheme = text.search(/https?:\/\//i)
  return ADDRESS.exec(text.slice(Math.max(0, scheme)))?.[0]
}
