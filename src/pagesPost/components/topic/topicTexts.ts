import type { TopicRecord } from '@/api/topic'

/** Whether `title` can be offered as a new topic beside those that the search found. */
export const isNewTopic = (title: string, found: TopicRecord[]) =>
  /^[\u4e00-\u9fa5a-z\d]{1,15}$/i.test(title) && !found.some(topic => topic.title === title)

/** Cuts a text that needs more than two lines of `lineWidth`, leaving room for "..." and for `toggle` behind it. */
export function truncateText(text: string, lineWidth: number, calcCharWidth: (text: string) => number, toggle = '') {
  const reserved = calcCharWidth(`...${toggle}`)
  let line = 1
  let used = 0
  let walked = ''
  let kept = ''
  for (const character of text) {
    const width = calcCharWidth(character)
    if (used + width > lineWidth) [line, used] = [line + 1, 0]
    if (line > 2) return `${kept}...`
    used += width
    walked += character
    if (line === 1 || used + reserved <= lineWidth) kept = walked
  }
  return text
}
