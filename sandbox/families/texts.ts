import type { Family } from '../app'
import { ok, Refusal } from '../reply'
import { notices, texts as abouts, type Text } from '../world/texts'

/** Agreements, explanations and notices. */
export const texts: Family = api => {
  const page = ({ title, content }: Text) =>
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">` +
    `<title>${title}</title><style>body{max-width:40em;margin:auto;padding:1em;font:16px/1.7 sans-serif;color:#242424}</style><h2>${title}</h2>${content}`
  api.get('/about/serviceAgreementHtml', c => c.html(page(abouts.getServiceAgreement!)))
  api.get('/about/policyHtml', c => c.html(page(abouts.getPolicy!)))

  const read = (from: Record<string, Text>, name: string) => {
    if (!Object.hasOwn(from, name)) throw new Refusal('not.found', '内容不存在')
    return ok(from[name])
  }
  api.get('/about/:kind', c => c.json(read(abouts, c.req.param('kind'))))
  api.get('/notice/getNotice/:id', c => c.json(read(notices, c.req.param('id'))))
}
