import { defineStore } from 'pinia'

/** A part of a query's key: the address, the filter. */
type KeyPart = unknown

function queryKey(parts: KeyPart[]): string {
  return parts
    .map(part =>
      Array.isArray(part) ? queryKey(part) : typeof part === 'object' ? JSON.stringify(part) : String(part ?? ''),
    )
    .join('&')
}

/** The server snapshot that the later pages of a query are read from, by address and filter. */
export const useQueryStore = defineStore('query', {
  state: () => ({ queries: new Map<string, unknown>() }),
  actions: {
    addQuery({ key }: { key: KeyPart[]; pageNum?: number; pageSize?: number }) {
      const text = queryKey(key)
      if (!this.queries.has(text)) this.queries.set(text, null)
    },
    hasQuery(key: KeyPart[]) {
      return this.queries.has(queryKey(key))
    },
    setRequestDt({ key, requestDt }: { key: KeyPart[]; requestDt: unknown }) {
      const text = queryKey(key)
      if (this.queries.has(text)) this.queries.set(text, requestDt ?? null)
    },
    getRequestDt(key: KeyPart[]) {
      return this.queries.get(queryKey(key)) ?? null
    },
  },
})
