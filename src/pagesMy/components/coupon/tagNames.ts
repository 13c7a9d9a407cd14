const MAX_LENGTH = 12

/** The first tags, as long as they fit on one line. */
export function getTagNameList(tags: string[] = []) {
  let length = 0
  return tags.filter(tag => (length += tag.length) < MAX_LENGTH)
}
