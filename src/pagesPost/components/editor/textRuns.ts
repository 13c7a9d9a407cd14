import Delta, { type Op } from 'quill-delta'

/** The editor's document is a list of text runs. Positions count UTF-16 code units, as a text area does. */

/** A stretch of the old text, and what takes its place. */
interface Edit {
  start: number
  end: number
  inserted: string
}

export const runText = ({ insert }: Op) => (typeof insert === 'string' ? insert : '')
export const plainText = ({ ops }: Delta) => ops.map(runText).join('')

/** The titles of the intact topic runs, in order. */
export const topicsOf = ({ ops }: Delta): string[] =>
  ops.flatMap(({ attributes }) => (attributes?.topic ? [String(attributes.topicId)] : []))

const splitsPair = (text: string, at: number) => /[\udc00-\udfff]/.test(text.charAt(at))

/**
 * What turned `before` into `after`. The text behind the cursor is matched first: only that tells a "#" typed in
 * front of a topic from one typed into it.
 */
export function findEdit(before: string, after: string, cursor: number): Edit {
  const longestTail = Math.min(before.length, after.length - cursor)
  let tail = 0
  while (tail < longestTail && before[before.length - 1 - tail] === after[after.length - 1 - tail]) tail++
  if (splitsPair(after, after.length - tail)) tail--

  const longestHead = Math.min(before.length, after.length) - tail
  let start = 0
  while (start < longestHead && before[start] === after[start]) start++
  if (start && splitsPair(after, start)) start--

  return { start, end: before.length - tail, inserted: after.slice(start, after.length - tail) }
}

/** Turns the topic run that `position` lies strictly inside into plain text. */
function breakTopicAt(document: Delta, position: number): Delta {
  let start = 0
  for (const run of document.ops) {
    const { length } = runText(run)
    if (run.attributes?.topic && start < position && position < start + length)
      return document.compose(new Delta().retain(start).retain(length, { topic: false }))
    start += length
  }
  return document
}

/** Puts `runs` in place of a stretch. Topics that either end of the stretch cuts into are broken. */
export const replaceRuns = (document: Delta, start: number, end: number, runs: Delta) =>
  breakTopicAt(breakTopicAt(document, start), end).compose(
    new Delta()
      .retain(start)
      .concat(runs)
      .delete(end - start),
  )

export const textRuns = (text: string) =>
  text
    .split(/(\n+)/)
    .reduce((runs, piece) => runs.insert(piece, piece[0] === '\n' ? { enter: true } : null), new Delta())

let lastId = 0

/** The `id` keeps two runs of the same topic from joining, even when both are made in the same millisecond. */
export function topicRun(title: string): Delta {
  lastId = Math.max(Date.now(), lastId + 1)
  return new Delta().insert(`#${title} `, { topic: true, topicId: title, id: lastId })
}
