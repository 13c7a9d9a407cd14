import type { Endpoint, Gets, InputOf, Method, Posts } from '@/api/contract'

export type Path = keyof Gets | keyof Posts

type By<M extends Method, Url extends Path, E = `${M} ${Url}`> = E extends Endpoint
  ? { method: M | Lowercase<M>; params?: Omit<InputOf<E>, 'pageNum'> }
  : never

/** A request to the endpoint at `Url`. The list adds the page number. */
export type ListRequest<Url extends Path> = { url: Url } & NoInfer<By<'GET', Url> | By<'POST', Url>>
