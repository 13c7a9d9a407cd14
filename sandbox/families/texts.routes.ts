import type { AboutApi, RichText } from '../../src/api/about'
import { Refusal } from '../reply'
import { serve } from '../routes'
import { notices, texts } from '../world/texts'

function webPage({ title, content }: RichText) {
  const html =
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
    `<title>${title}</title><style>body{max-width:40em;margin:auto;padding:1em;font:16px/1.7 sans-serif;color:#242424}</style><h2>${title}</h2>${content}`
  return new Response(html, { headers: { 'content-type': 'text/html; charset=UTF-8' } })
}

function mustText(from: Record<string, RichText>, name: string) {
  if (!Object.hasOwn(from, name)) throw new Refusal('not.found', '内容不存在')
  return from[name]!
}

/** Agreements, explanations and notices. */
export default serve<AboutApi>(() => ({
  'GET /about/:kind': { public: ({ input }) => mustText(texts, input.text('kind')) },
  'GET /notice/getNotice/:id': { public: ({ input }) => mustText(notices, input.text('id')) },
  'GET /about/serviceAgreementHtml': { public: () => webPage(mustText(texts, 'getServiceAgreement')) },
  'GET /about/policyHtml': { public: () => webPage(mustText(texts, 'getPolicy')) },
}))
