import type { Hono } from 'hono'
import type { ApiResult } from '../src/api/common'
import type { Arguments, Endpoint, Gets, Posts, ResultOf } from '../src/api/contract'
import { API_BASE } from './app'

/** For tests: calls the API with one login, as the app does. A refusal resolves with its envelope. */
export interface Client {
  get<Path extends keyof Gets>(path: Path, ...input: Arguments<Gets[Path]>): Promise<ResultOf<Gets[Path]>>
  post<Path extends keyof Posts>(path: Path, ...input: Arguments<Posts[Path]>): Promise<ResultOf<Posts[Path]>>
  /** Sends what the contract doesn't allow: `send('POST /post/publishPost', { title: 7 })`. */
  send<E extends Endpoint>(endpoint: E, input?: object): Promise<ResultOf<E>>
}

export function createClient(app: Hono, authorization: string, address?: string): Client {
  async function send<Result extends ApiResult>(endpoint: string, input?: unknown) {
    const [method, pattern = ''] = endpoint.split(' ')
    const fields = new Map<string, unknown>(Object.entries(input ?? {}))
    const path = pattern.replace(/:(\w+)/g, (_, name: string) => {
      const value = String(fields.get(name))
      fields.delete(name)
      return encodeURIComponent(value)
    })
    const url = new URL(API_BASE + path, 'http://localhost')
    const request: RequestInit = { method, headers: { authorization, 'content-type': 'application/json' } }
    if (method === 'POST') request.body = JSON.stringify(fields.get('$body') ?? Object.fromEntries(fields))
    else {
      for (const [name, value] of fields) {
        if (value === undefined || value === null) continue
        url.searchParams.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
      }
    }
    const response = await app.request(url, request, { incoming: { socket: { remoteAddress: address } } })
    authorization = response.headers.get('refresh_access_token') ?? authorization
    return (await response.json()) as Result
  }
  return {
    get: (path, ...[input]) => send(`GET ${path}`, input),
    post: (path, ...[input]) => send(`POST ${path}`, input),
    send,
  }
}
