export interface RichText {
  title: string
  /** HTML. */
  content: string
}

export interface AboutApi {
  'GET /about/:kind': { reply: RichText }
  /** Whole web pages, for a web view. */
  'GET /about/serviceAgreementHtml': { reply: Response }
  'GET /about/policyHtml': { reply: Response }
}

declare module './contract' {
  interface Endpoints extends AboutApi {}
}
