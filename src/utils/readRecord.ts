import { parseJson } from '@shell/json'

/** JSON text that others have written; anything but an object counts as an empty one. */
export function readRecord(text: string | undefined): Record<string, unknown> {
  try {
    const value: unknown = text ? parseJson(text) : undefined
    return typeof value === 'object' && value && !Array.isArray(value) ? { ...value } : {}
  } catch {
    return {}
  }
}
