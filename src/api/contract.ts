import type { ApiResult, Id } from './common'

/**
 * Every endpoint of the server, by "METHOD /path". Each family's file adds its own:
 *
 *   export interface OrderApi {
 *     'GET /order/detail/:orderId': { reply: Order }
 *     'POST /order/cancel': { input: { orderId: string; reason?: string } }
 *     'POST /order/page': { input: PageQuery; reply: Order[]; extra: { openCount: number } }
 *   }
 *   declare module './contract' {
 *     interface Endpoints extends OrderApi {}
 *   }
 *
 * - `input`: the query of a GET, the body of a POST. A body that is a list is declared as `{ $body: Item[] }`.
 * - `reply`: the envelope's `data`.
 * - `extra`: fields of the envelope beyond those of `ApiResult`.
 * - `once: true`: it would create or pay again when it is repeated. Only `postOnce` sends it, with a `requestId`.
 * - A `:parameter` is given and read as a field of the input. It may also be a query value: `?status=:status`.
 */
export interface Endpoints {}

export type Endpoint = keyof Endpoints
export type Method = 'GET' | 'POST'

type ByPath<M extends Method> = { [E in Endpoint as E extends `${M} ${infer Path}` ? Path : never]: E }
/** The endpoints of one method by their paths. */
export type Gets = ByPath<'GET'>
export type Posts = ByPath<'POST'>
/** Those that must not happen twice. */
export type PostsOnce = { [Path in keyof Posts as Endpoints[Posts[Path]] extends Once ? Path : never]: Posts[Path] }
type Once = { once: true }

type Before<Text, End extends string> = Text extends `${infer Head}${End}${string}` ? Head : Text
type ParameterOf<Path> = Path extends `${string}:${infer Rest}`
  ? Before<Before<Before<Rest, '/'>, '?'>, '&'> | ParameterOf<Rest>
  : never
type PathInput<E> = E extends `${string}:${string}` ? Record<ParameterOf<E>, Id> : unknown
type Declared<Entry, Part extends string, Otherwise> = Entry extends Record<Part, infer Type> ? Type : Otherwise
type NoInput = Record<never, never>

export type InputOf<E extends Endpoint> = Declared<Endpoints[E], 'input', NoInput> &
  PathInput<E> &
  (Endpoints[E] extends Once ? { requestId?: number } : unknown)
export type ReplyOf<E extends Endpoint> = Declared<Endpoints[E], 'reply', void>
export type ExtraOf<E extends Endpoint> = Declared<Endpoints[E], 'extra', unknown>
/** The whole envelope of a successful call. */
export type ResultOf<E extends Endpoint> = ApiResult<ReplyOf<E>> & ExtraOf<E>

/** What follows the path in a call. The input may be left out when none of its fields is required. */
export type Arguments<E extends Endpoint, Options = never> =
  NoInput extends InputOf<E>
    ? [input?: [keyof InputOf<E>] extends [never] ? Record<string, never> : InputOf<E>, options?: Options]
    : [input: InputOf<E>, options?: Options]
