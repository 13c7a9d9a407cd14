import { vi } from 'vitest'

/** No chat: for tests of everything else. Taken by `vi.mock('@/utils/chat/imUtil')`. */
const members: Record<string, unknown> = {
  login: vi.fn(() => Promise.reject(new Error('no chat'))),
  isImLogin: () => false,
}

export const imUtil = new Proxy(members, { get: (all, name: string) => (all[name] ??= vi.fn()) })
