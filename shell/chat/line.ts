import type { AskFrame, ChatEvents, ChatFailure, ServiceFrame } from './records'
import { ChatError } from './service'

const ANSWER_TIME = 60_000
const GREETING_TIME = 10_000
/** The server sends a heartbeat every 15 s. */
const SILENCE = 40_000
const LONGEST_PAUSE = 15_000

const LOST = { code: 2800, message: '网络异常,请稍后重试' }
const CLOSED = { code: 2801, message: '聊天已退出登录' }

interface Waiting {
  answer(value: unknown): void
  fail(failure: ChatFailure): void
}

/**
 * The socket to the chat service. It reconnects transparently: pending requests are resent in order, and the server
 * replays the events that the old socket missed.
 */
export class Line {
  #socket?: WebSocket
  #opening?: Waiting
  #greeted = false
  #heard?: number
  #questions = new Map<number, Waiting & { frame: AskFrame }>()
  #lastId = 0
  #failures = 0
  #next?: ReturnType<typeof setTimeout>
  #silence?: ReturnType<typeof setTimeout>

  /** `handshake` is the first request on every socket; `onRejected` is called when it fails on a reconnect. */
  constructor(
    readonly url: string,
    readonly greeting: [ask: string, ...given: unknown[]],
    readonly hear: (news: Partial<ChatEvents>) => void,
    readonly refused: () => void,
  ) {}

  /** Resolves with the handshake's result. Tries once only, so that an offline caller fails fast. */
  open(): Promise<unknown> {
    globalThis.addEventListener?.('online', this.#hurry)
    return new Promise((answer, fail) => {
      this.#opening = { answer, fail: failure => fail(asError(failure)) }
      this.#connect()
    })
  }

  ask(name: string, given: unknown[]): Promise<unknown> {
    const id = ++this.#lastId
    return new Promise((answer, fail) => {
      const end = () => {
        clearTimeout(timer)
        this.#questions.delete(id)
      }
      const question = {
        frame: { id, ask: name, with: given },
        answer(value: unknown) {
          end()
          answer(value)
        },
        fail(failure: ChatFailure) {
          end()
          fail(asError(failure))
        },
      }
      const timer = setTimeout(() => question.fail(LOST), ANSWER_TIME)
      this.#questions.set(id, question)
      if (this.#greeted) this.#send(question.frame)
    })
  }

  close() {
    this.#end(CLOSED)
  }

  #end(why: ChatFailure) {
    globalThis.removeEventListener?.('online', this.#hurry)
    clearTimeout(this.#next)
    this.#drop()
    const opening = this.#opening
    this.#opening = undefined
    opening?.fail(why)
    for (const question of [...this.#questions.values()]) question.fail(why)
  }

  #send(frame: AskFrame) {
    this.#socket?.send(JSON.stringify(frame))
  }

  #connect() {
    const socket = (this.#socket = new WebSocket(this.url))
    const ours = () => socket === this.#socket
    socket.onopen = () => {
      if (ours()) this.#send({ id: 0, ask: this.greeting[0], with: this.greeting.slice(1), seq: this.#heard })
    }
    socket.onmessage = ({ data }) => {
      if (ours()) this.#receive(JSON.parse(String(data)) as ServiceFrame)
    }
    socket.onclose = () => {
      if (ours()) this.#lost()
    }
    this.#expectWithin(GREETING_TIME)
  }

  #receive({ id, answer, failure, seq, news }: ServiceFrame) {
    this.#expectWithin(SILENCE)
    if (seq !== undefined) this.#heard = seq
    if (id === 0) return this.#greet(answer, failure)
    const question = id === undefined ? undefined : this.#questions.get(id)
    if (failure) question?.fail(failure)
    else question?.answer(answer)
    if (news) this.hear(news)
  }

  #greet(answer: unknown, failure?: ChatFailure) {
    const opening = this.#opening
    if (failure) {
      this.#end(failure)
      if (!opening) this.refused()
      return
    }
    this.#opening = undefined
    this.#greeted = true
    this.#failures = 0
    opening?.answer(answer)
    for (const { frame } of this.#questions.values()) this.#send(frame)
  }

  /** A socket can die without a close event; only the missing heartbeat shows it. */
  #expectWithin(time: number) {
    clearTimeout(this.#silence)
    this.#silence = setTimeout(() => this.#lost(), time)
  }

  #drop() {
    clearTimeout(this.#silence)
    const socket = this.#socket
    this.#socket = undefined
    this.#greeted = false
    socket?.close()
  }

  #lost() {
    if (this.#opening) return this.#end(LOST)
    this.#drop()
    const pause = Math.min(LONGEST_PAUSE, 250 * 2 ** this.#failures++)
    this.#next = setTimeout(() => this.#connect(), pause * (0.5 + Math.random() / 2))
  }

  /** Reconnects at once when the device is back online. */
  #hurry = () => {
    if (this.#socket) return
    clearTimeout(this.#next)
    this.#connect()
  }
}

const asError = ({ code, message }: ChatFailure) => new ChatError(code, message)
