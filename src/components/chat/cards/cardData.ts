import { computed } from 'vue'
import { readRecord } from '@/utils/readRecord'
import { conform } from '../model/conform'
import { type MessageOf } from '../model/message'

export type CustomMessage = MessageOf<'TIMCustomElem'>

/** Checks a shape's field names against the contract: `{ title: '' } satisfies FieldsOf<WeeklyMessageData>`. */
export type FieldsOf<Card> = { [Name in keyof Card]?: unknown }

/** The fields of a JSON text that `shape` names. Ids read as text also compare as text. */
export const readFields = <Shape extends object>(json: string | undefined, shape: Shape) =>
  conform(readRecord(json), shape)

/** The `data` of a card's message, following the server's changes to it. */
export const useCardData = <Shape extends object>(message: () => CustomMessage, shape: Shape) =>
  computed(() => readFields(message().payload.data, shape))
