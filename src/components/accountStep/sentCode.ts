import { ref } from 'vue'
import { pagesBeforeReload } from '@shell/browserHistory'
import { container } from '@shell/container'
import { onUnload, usePage } from '@shell/pages'
import { tabStorage } from '@shell/storage'
import { bus } from '@/utils/bus'
import { router } from '@/utils/navigation/routerUtil'
import { useResendCooldown } from './resendCooldown'

/** The newest SMS code, and the page on which it is typed. */
interface SentCode {
  url: string
  at: number
  /** Until the code has served. */
  token?: string
}
const KEY = 'sentCode'
const LIFETIME = 5 * 60_000
const stored = () => tabStorage.get<SentCode>(KEY)
const forget = () => tabStorage.remove(KEY)
bus.on('session:end', forget)

/** The code that a page has sent, stored for as long as that page is open. `waiting` is that of `useResendCooldown`. */
export function useSentCode(waiting?: string) {
  const { url } = usePage()
  const { codeTime, isOver, start } = useResendCooldown(waiting)
  const token = ref('')
  onUnload(forget)

  function keep(sent: Omit<SentCode, 'url'>) {
    tabStorage.set(KEY, { ...sent, url })
    token.value = sent.token ?? ''
    start(sent.at)
  }
  const earlier = stored()
  const isKept = earlier?.url === url
  if (isKept) keep(earlier)

  return {
    codeTime,
    isOver,
    token,
    /** It was sent before a reload. */
    isKept,
    sent: (newToken?: string) => keep({ at: Date.now(), token: newToken }),
    served: () => tabStorage.set(KEY, { ...stored(), token: undefined }),
  }
}

/** A phone with little memory ends the app while its user reads the message, and opens it on the first page. */
export function reopenSentCode() {
  const code = stored()
  if (!code || !container.platform || pagesBeforeReload().length) return
  if (code.token && Date.now() - code.at < LIFETIME) router.navigateTo(code.url)
  else forget()
}
