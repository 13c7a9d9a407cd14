import type { Id } from '@/api/common'
import { link } from './link'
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

export const reportPageLink = ({ content, type, gamerId, sourceId }: Report) =>
  link('/pagesGamer/report', { content: quoteOf(content), type, gamerId, sourceId })

export const openReport = (report: Report) => router.navigateTo(reportPageLink(report))
