import type { ChatQuestions } from '@/api/chat'
import { loggedInSoon } from '@/utils/chat/imLogin'

/** A request to the chat service. Unlike `imUtil`, it rejects, so that the page can show the failure. */
export const askIm = async <Name extends keyof ChatQuestions>(name: Name, ...args: Parameters<ChatQuestions[Name]>) =>
  (await loggedInSoon()).ask(name, ...args)
