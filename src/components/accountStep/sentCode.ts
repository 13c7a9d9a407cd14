import { ref } from 'vue'
import { container } from '@shell/container'
import { onUnload, usePage } from '@shell/pages'
import { tabStorage } from '@shell/storage'
import { bus } from '@/utils/bus'
import { useResendCooldown } from './resendCooldown'

/** The newest SMS code, and the page on which it is typed. */
interface SentCode {
  id: string
  /** While that page is open. */
  url?: string
  at: number
  /** Until the code has served. */
  token?: string
}
const KEY = 'sentCode'
const LIFETIME = 5 * 60_000
const stored = () => tabStorage.get<SentCode>(KEY)
const forget = () => tabStorage.remove(KEY)
bus.on('session:end', forget)

/**
 * The code that a page has sent, also after a reload, or after going back and forward. `waiting` is that of
 * `useResendCooldown`.
 */
export function useSentCode(waiting?: string) {
  const { id, url } = usePage()
  const { codeTime, isOver, start } = useResendCooldown(waiting)
  const token = ref('')
  onUnload(() => tabStorage.set(KEY, { ...stored(), url: undefined }))

  function keep(sent: Omit<SentCode, 'id' | 'url'>) {
    tabStorage.set(KEY, { ...sent, id, url })
    token.value = sent.token ?? ''
    start(sent.at)
  }
  const earlier = stored()
  const isKept = earlier?.id === id
  if (isKept) keep(earlier)

  return {
    codeTime,
    isOver,
    token,
    /** It was sent before this page was built anew. */
    isKept,
    sent: (newToken?: string) => keep({ at: Date.now(), token: newToken }),
    served: () => tabStorage.set(KEY, { ...stored(), token: undefined }),
  }
}

/** A phone with little memory ends the app while its user reads the message, and opens it on the first page. */
export function openSentCode() {
  const code = stored()
  if (container.platform && code?.url && code.token && Date.now() - code.at < LIFETIME) return code
  forget()
  return undefined
}
