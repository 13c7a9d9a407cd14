import type { AboutApi, RichText } from '../../src/api/about'
import { notFound } from '../reply'
import { serve } from '../routes'
import { texts } from '../world/texts'

function webPage({ title, content }: RichText) {
  const html =
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
    `<title>${title}</title><style>body{max-width:40em;margin:auto;padding:1em;font:16px/1.7 sans-serif;color:#242424}</style><h2>${title}</h2>${content}`
  return new Response(html, { headers: { 'content-type': 'text/html; charset=UTF-8' } })
}

function mustText(name: string) {
  if (!Object.hasOwn(texts, name)) throw notFound('内容不存在')
  return texts[name]!
}

/** Agreements and explanations. */
export default serve<AboutApi>(() => ({
  'GET /about/:kind': { public: ({ input }) => mustText(input.text('kind')) },
  'GET /about/serviceAgreementHtml': { public: () => webPage(mustText('getServiceAgreement')) },
  'GET /about/policyHtml': { public: () => webPage(mustText('getPolicy')) },
}))
