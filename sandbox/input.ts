import type { Context } from 'hono'
import { Refusal } from './reply'

/** What a caller sent, read with care: nothing in it is what it should be until it has been looked at. */
export interface Input {
  readonly all: Readonly<Record<string, unknown>>
  /** Trimmed text; a number counts as text, anything else as ''. */
  text(name: string): string
  /** The same, refused when it is empty. */
  must(name: string, complaint?: string): string
  /** Undefined when it is absent; refused when it is no number. */
  number(name: string): number | undefined
  flag(name: string): boolean
  /** Texts of a JSON list, a single value or a comma-separated text. */
  list(name: string): string[]
}

const asText = (value: unknown) =>
  typeof value === 'string' ? value.trim() : typeof value === 'number' ? String(value) : ''

export function inputOf(all: Record<string, unknown>): Input {
  const text = (name: string) => asText(Object.hasOwn(all, name) ? all[name] : undefined)
  return {
    all,
    text,
    must(name, complaint = `缺少参数 ${name}`) {
      const value = text(name)
      if (!value) throw new Refusal('param.error', complaint)
      return value
    },
    number(name) {
      const value = text(name)
      if (value === '') return undefined
      if (!Number.isFinite(Number(value))) throw new Refusal('param.error', `参数 ${name} 应为数字`)
      return Number(value)
    },
    flag: name => all[name] === true || ['true', '1', 'Y'].includes(text(name)),
    list(name) {
      const value = all[name]
      return (Array.isArray(value) ? value.map(asText) : text(name).split(',')).filter(Boolean)
    },
  }
}

/** Query, JSON body or form of a call in one record; the body wins. */
export async function input(c: Context): Promise<Input> {
  const query = c.req.query()
  if (c.req.method === 'GET') return inputOf(query)
  const type = c.req.header('content-type') ?? ''
  const sent = await c.req.text()
  if (type.includes('form-urlencoded')) return inputOf({ ...query, ...Object.fromEntries(new URLSearchParams(sent)) })
  if (!sent) return inputOf(query)
  let body: unknown
  try {
    body = JSON.parse(sent)
  } catch {
    throw new Refusal('param.error', '请求内容无法识别')
  }
  if (!body || typeof body !== 'object') throw new Refusal('param.error', '请求内容无法识别')
  return inputOf({ ...query, ...body })
}
