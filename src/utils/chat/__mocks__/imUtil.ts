import { vi } from 'vitest'

/** A chat stub for unrelated tests, used by `vi.mock('@/utils/chat/imUtil')`. */
const members: Record<string, unknown> = {
  login: vi.fn(() => Promise.reject(new Error('no chat'))),
  isImLogin: () => false,
}

export const imUtil = new Proxy(members, { get: (all, name: string) => (all[name] ??= vi.fn()) })
