/*
 * Types the paged list of help articles, the reading of one by its id, and the sending of
 * feedback, whose pictures are named by file id.
 */
import type { PageQuery } from './common'

/** A help article. */
export interface QaRecord {
  qaId: string
  title: string
  /** HTML. */
  content: string
}

export interface Feedback {
  info: string
  fileImgs: { fileId: string; fileName?: string }[]
}

export interface HelpApi {
  'POST /qa/getQasPagedQuery': { input: PageQuery; reply: QaRecord[] }
  'GET /qa/getQa/:qaId': { reply: QaRecord }
  'POST /feedback/submitFeedback': { once: true; input: Feedback }
}

declare module './contract' {
  interface Endpoints extends HelpApi {}
}
