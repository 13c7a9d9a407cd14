import { computed } from 'vue'
import { readRecord, type MessageOf } from '../model/message'

export type CustomMessage = MessageOf<'TIMCustomElem'>

/** Checks a shape's field names against the contract: `{ title: '' } satisfies FieldsOf<WeeklyMessageData>`. */
export type FieldsOf<Card> = { [Name in keyof Card]?: unknown }

const asText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

function conform(value: unknown, shape: unknown): unknown {
  if (typeof shape === 'string') return asText(value)
  if (typeof shape === 'number') return Number(asText(value)) || 0
  if (typeof shape === 'boolean') return value === true
  if (Array.isArray(shape)) return Array.isArray(value) ? value.map(item => conform(item, shape[0])) : []
  const record: Record<string, unknown> = typeof value === 'object' ? { ...value } : {}
  return Object.fromEntries(Object.entries(shape ?? {}).map(([name, field]) => [name, conform(record[name], field)]))
}

/**
 * Anybody can send any JSON. This reads the fields that `shape` names, each with the type that it has there (a list by
 * its first item); what is missing or of another type is empty. Ids read as text also compare as text.
 */
export const readFields = <Shape extends object>(json: string | undefined, shape: Shape) =>
  conform(readRecord(json), shape) as Shape

/** The `data` of a card's message, following the server's changes to it. */
export const useCardData = <Shape extends object>(message: () => CustomMessage, shape: Shape) =>
  computed(() => readFields(message().payload.data, shape))
