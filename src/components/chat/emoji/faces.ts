import type { Payloads } from '@/api/chat'
import { faces } from './emoji.json'

/** A big face, which is sent as a message of its own. */
export interface Face {
  payload: Payloads['TIMFaceElem']
  caption: string
  /** A square picture. */
  url: string
}

/** Group 0 is the basic emoji, so these count from 1. */
export const faceGroups = Object.entries(faces).map(([prefix, captions], position) => {
  const emojiGroupID = position + 1
  const list = captions.map((caption, number): Face => {
    const data = prefix + String(number).padStart(2, '0')
    return { payload: { index: emojiGroupID, data }, caption, url: `/static/emoji/${data}@2x.png` }
  })
  return { emojiGroupID, list }
})

/** The face that a message names; undefined for one that this app does not have. */
export const faceOf = ({ index, data }: Face['payload']) =>
  faceGroups[index - 1]?.list.find(({ payload }) => payload.data === data)
