import type { EventEmitter } from 'node:events'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { AskFrame, ChatAccount, ServiceFrame } from '../../src/api/chat'
import { createAnswers } from './answers'
import type { Chat } from './index'
import type { Device } from './news'
import { ChatRefusal } from './rooms'

const HEARTBEAT_INTERVAL = 15_000

/** Serves the chat's WebSocket at "/im", leaving the server's other sockets alone. */
export function attachChat(server: EventEmitter, chat: Chat): WebSocketServer {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 256 * 1024 })
  const answers = createAnswers(chat)

  function serve(socket: WebSocket) {
    let device: Device | undefined
    const send = (frame: ServiceFrame) => socket.send(JSON.stringify(frame))

    function answer({ ask, with: given, seq }: AskFrame): ServiceFrame {
      if (ask === 'login') {
        device = chat.enter(given[0] as ChatAccount, String(given[1]), seq, send)
        return { answer: chat.find(device.userID), seq: device.seq }
      }
      if (!device) throw new ChatRefusal(2024, '聊天未登录')
      if (!Object.hasOwn(answers, ask)) throw new ChatRefusal(2905, '服务不支持该操作')
      const work = answers[ask as keyof typeof answers] as (device: Device, ...given: unknown[]) => unknown
      return { answer: work(device, ...given) }
    }

    socket.on('message', data => {
      let frame: AskFrame | undefined
      try {
        frame = JSON.parse(String(data)) as AskFrame
        send({ id: frame.id, ...answer(frame) })
        if (frame.ask === 'login') chat.news.join(device!)
      } catch (error) {
        if (!frame) return socket.close(1007)
        if (!(error instanceof ChatRefusal)) console.error(error)
        const { code, message } = error instanceof ChatRefusal ? error : { code: 2000, message: '聊天服务出错了' }
        send({ id: frame.id, failure: { code, message } })
      }
    })
    socket.on('error', () => socket.terminate())
    socket.on('close', () => {
      if (!device) return
      chat.news.leave(device)
      if (device.typingIn) answers.setTyping(device, device.typingIn, false)
    })
  }

  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    if (request.url?.split('?')[0] === '/im') sockets.handleUpgrade(request, stream, head, serve)
  })
  const timer = setInterval(() => {
    for (const socket of sockets.clients) socket.send('{}')
  }, HEARTBEAT_INTERVAL)
  timer.unref()
  sockets.on('close', () => clearInterval(timer))
  return sockets
}
