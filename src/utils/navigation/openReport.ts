import type { Id } from '@/api/common'
import { router } from './routerUtil'

const QUOTED = 60

interface Report {
  /** A post ("DT") or a comment ("PL"). */
  type: 'DT' | 'PL'
  content?: string
  /** Its author. */
  gamerId?: Id
  sourceId: Id
}

/** The beginning of a text, cut between two characters as a reader sees them. */
export const quoteOf = (text = '') =>
  Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)
    .slice(0, QUOTED)
    .join('')

export const openReport = ({ content, type, gamerId, sourceId }: Report) =>
  router.navigateToWithParams('/pagesGamer/report', { content: quoteOf(content), type, gamerId, sourceId })
