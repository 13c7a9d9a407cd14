import type { ChatMessage, MessageContent, MessageType, Payloads } from '@/api/chat'
import { conform } from '../model/conform'
import type { MessageOf } from '../model/message'

/** A record renders all of its rows at once, and a forged one can hold tens of thousands. */
export const MAX_RECORD_ROWS = 300

const FILE = { url: '', name: '', size: 0, width: 0, height: 0, seconds: 0, poster: '' }
const SHAPES = {
  TIMTextElem: { text: '' },
  TIMCustomElem: { description: '' },
  TIMFaceElem: { index: 0, data: '' },
  TIMImageElem: { ImageInfoArray: [{ URL: '', Width: 0, Height: 0 }] },
  TIMSoundElem: FILE,
  TIMVideoElem: FILE,
  TIMFileElem: FILE,
  TIMLocationElem: { description: '', longitude: 0, latitude: 0 },
  TIMRelayElem: {
    title: '',
    abstractList: [''],
    messageList: [{ type: '', payload: null, from: '', nick: '', avatar: '', time: 0 }],
  },
} satisfies { [Type in MessageType]?: { [Name in keyof Payloads[Type]]?: unknown } }

const isElement = (type: string): type is keyof typeof SHAPES => Object.hasOwn(SHAPES, type)

/** The message with a payload of the declared types, whatever its sender wrote. An unknown type reads as an empty card. */
export function readElement(message: ChatMessage): ChatMessage {
  const type = isElement(message.type) ? message.type : 'TIMCustomElem'
  return { ...message, ...({ type, payload: conform(message.payload, SHAPES[type]) } as MessageContent) }
}

/** The rows of a merged record. They get ids of their own: the originals may be in this chat too, and a voice plays by its id. */
export const messagesOf = (record: MessageOf<'TIMRelayElem'>) =>
  record.payload.messageList
    .slice(0, MAX_RECORD_ROWS)
    .map((item, index) =>
      readElement({ ...record, ...item, ID: `${record.ID}/${index}`, flow: 'in', status: 'success' }),
    )
