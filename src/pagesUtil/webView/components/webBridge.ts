import { useEventListener } from '@vueuse/core'
import type { Ref } from 'vue'
import { isOnTop, usePage } from '@shell/pages'
import { config } from '@/config'

/** What a web page asks of the app. Other fields return with the answer. */
export interface WebBridgeMessage {
  func_name?: string
  func_data?: string
  [more: string]: unknown
}

/** Handed to the `transferFun` of the web page's `veltJssdk`. */
export interface WebBridgeAnswer extends WebBridgeMessage {
  data: unknown
  type?: string
}

export type AnswerBridge = (answer: WebBridgeAnswer) => void

/** The payload comes first, then the fields of the message in their order, then its name as the type. */
export const bridgeAnswer = (message: WebBridgeMessage, data: unknown): WebBridgeAnswer =>
  Object.assign({ data: '' }, message, { data, type: message.func_name })

const isBridgeHost = (origin: string) => URL.canParse(origin) && config.webBridgeHosts.includes(new URL(origin).host)

/**
 * Receives what the page in `frame` posts to the app, while the app's page is on top. `public/webBridge.js` is the other
 * end. The frame may have moved to any site, so each message is judged by the origin that the browser attests, and only
 * that origin can read the answer.
 */
export function useWebBridge(
  frame: Readonly<Ref<HTMLIFrameElement | null>>,
  receive: (entries: WebBridgeMessage[], answer: AnswerBridge) => void,
) {
  const page = usePage()
  useEventListener(window, 'message', ({ source, origin, data }: MessageEvent<{ veltJssdk?: unknown } | null>) => {
    const sender = frame.value?.contentWindow
    if (!sender || source !== sender || !isBridgeHost(origin) || !isOnTop(page)) return
    if (!Array.isArray(data?.veltJssdk)) return
    receive(data.veltJssdk as WebBridgeMessage[], answer =>
      // As JSON, because an error may hold what can't be posted.
      sender.postMessage({ veltJssdk: JSON.stringify(answer) }, origin),
    )
  })
}
