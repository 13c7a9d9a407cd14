const escape = (text: string) => text.replace(/[&<>"]/g, char => `&#${char.charCodeAt(0)};`)

/** Text as HTML with each match of the keyword emphasised, whatever its case. */
export function highlight(text: string, keyword: string): string {
  const literal = keyword.replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&')
  return text
    .split(new RegExp(`(${literal})`, 'i'))
    .map((part, i) => (i % 2 ? `<em>${escape(part)}</em>` : escape(part)))
    .join('')
}
