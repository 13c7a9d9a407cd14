import type { Context, MiddlewareHandler } from 'hono'
import { Refusal } from './reply'

type Name<Fields> = keyof Fields & string
type Item<List> = List extends readonly (infer One)[] ? One : never

/** A request's input. Field names are checked against the contract; values are validated when read. */
export interface Input<Fields = Record<string, unknown>> {
  readonly all: { readonly [Field in keyof Fields]?: unknown }
  /** Trimmed text; a number counts as text, anything else as ''. */
  text: (name: Name<Fields>) => string
  /** Like `text`, but rejects an empty value. */
  must: (name: Name<Fields>, message?: string) => string
  /** Rejects any other value. */
  oneOf: <const Value extends string>(name: Name<Fields>, values: readonly Value[], message?: string) => Value
  /** Undefined when absent; rejects a non-number. */
  number: (name: Name<Fields>) => number | undefined
  flag: (name: Name<Fields>) => boolean
  /** Texts of a JSON list, a single value or a comma-separated text. */
  list: (name: Name<Fields>) => string[]
  /** A nested object; undefined for anything else. */
  record: <Field extends Name<Fields>>(name: Field) => Input<NonNullable<Fields[Field]>> | undefined
  /** The objects of a nested list. */
  records: <Field extends Name<Fields>>(name: Field) => Input<Item<Fields[Field]>>[]
}

const DECIMAL = /^-?[\d.]+$/

/** Far more than any text of the app. To search all posts for one of 200 KB takes seconds. */
const MAX_TEXT = 10_000

const isRecord = (value: unknown): value is Record<string, unknown> =>
  !!value && typeof value === 'object' && !Array.isArray(value)
function asText(value: unknown) {
  if (typeof value === 'number') return String(value)
  if (typeof value !== 'string') return ''
  if (value.length > MAX_TEXT) throw new Refusal('param.error', '内容过长')
  return value.trim()
}

export function inputOf<Fields = Record<string, unknown>>(all: Record<string, unknown>): Input<Fields> {
  const text = (name: string) => asText(Object.hasOwn(all, name) ? all[name] : undefined)
  return {
    all: all as Input<Fields>['all'],
    text,
    must(name, message = `缺少参数 ${name}`) {
      const value = text(name)
      if (!value) throw new Refusal('param.error', message)
      return value
    },
    oneOf(name, values, message = `参数 ${name} 不正确`) {
      const value = values.find(one => one === text(name))
      if (value === undefined) throw new Refusal('param.error', message)
      return value
    },
    number(name) {
      const value = all[name] ?? ''
      if (value === '') return undefined
      // `Number` alone would also take "0x10", `true` and `[5]`.
      const number = typeof value === 'number' || DECIMAL.test(text(name)) ? Number(value) : NaN
      if (!Number.isFinite(number)) throw new Refusal('param.error', `参数 ${name} 应为数字`)
      return number
    },
    flag: name => all[name] === true || ['true', '1', 'Y'].includes(text(name)),
    list(name) {
      const value = all[name]
      return (Array.isArray(value) ? value.map(asText) : text(name).split(',')).filter(Boolean)
    },
    record(name) {
      const value = all[name]
      return isRecord(value) ? inputOf(value) : undefined
    },
    records(name) {
      const value = all[name]
      return Array.isArray(value) ? value.filter(isRecord).map(item => inputOf(item)) : []
    },
  }
}

/** `JSON.parse` reads deeper values than `JSON.stringify` can write, so passing them on would fail. */
const MAX_DEPTH = 100
export const isShallow = (value: unknown, depth = 0): boolean =>
  !(value instanceof Object) || (depth < MAX_DEPTH && Object.values(value).every(one => isShallow(one, depth + 1)))

const MB = 2 ** 20
/** By path. A larger file comes to the object storage in slices of 5 MB. */
const MAX_FILES = new Map([
  ['/im/files', 101 * MB],
  ['/api/v2/upload/upload_file', 6 * MB],
  ['/cos/', 6 * MB],
])
/** Without a file. Everybody else waits while it is read. */
const MAX_BODY = MB / 4

/** Refuses a body that is longer than any that the app sends. */
export const limitBody: MiddlewareHandler = ({ req }, next) => {
  const [, most = MAX_BODY] = [...MAX_FILES].find(([path]) => req.path.startsWith(path)) ?? []
  // Phones always tell the length.
  if (req.header('transfer-encoding') || Number(req.header('content-length')) > most)
    throw new Refusal('param.error', '请求内容过大')
  return next()
}

const unreadable = () => new Refusal('param.error', '请求内容无法识别')

/** The app sends a file and a field or two. To read a million of them takes minutes. */
const MAX_PARTS = 20

export async function readForm({ req }: Context) {
  // In any other form, every few bytes can be a field.
  if (!req.header('content-type')?.startsWith('multipart/form-data')) throw unreadable()
  const sent = Buffer.from(await req.arrayBuffer()).toString('latin1')
  const [boundary = ''] = sent.split('\r\n', 1)
  if (sent.split(boundary, MAX_PARTS).length === MAX_PARTS) throw unreadable()
  return req.parseBody().catch(() => Promise.reject(unreadable()))
}

async function bodyOf(c: Context): Promise<object> {
  if (c.req.header('content-type')?.startsWith('multipart/form-data')) return readForm(c)
  const sent = c.req.method === 'GET' ? '' : await c.req.text()
  if (!sent) return {}
  if (c.req.header('content-type')?.includes('form-urlencoded')) return Object.fromEntries(new URLSearchParams(sent))
  let body: unknown
  try {
    body = JSON.parse(sent)
  } catch {
    throw unreadable()
  }
  if (!body || typeof body !== 'object' || !isShallow(body)) throw unreadable()
  return Array.isArray(body) ? { $body: body } : body
}

/** Merges the query, the JSON, form or multipart body and the path parameters; later ones win. */
export const readInput = async (c: Context) => inputOf({ ...c.req.query(), ...(await bodyOf(c)), ...c.req.param() })
