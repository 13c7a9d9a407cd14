import type { Endpoint, InputOf, Method, ReplyOf } from '@/api/contract'

type RequestOf<E extends Endpoint> = E extends `${infer M extends Method} ${infer Path}`
  ? { url: Path; method: M | Lowercase<M>; params?: Omit<InputOf<E>, 'pageNum'> }
  : never

/** A request to any endpoint that replies with rows. The list adds the page number. */
export type ListRequest = { [E in Endpoint]: ReplyOf<E> extends unknown[] ? RequestOf<E> : never }[Endpoint]
