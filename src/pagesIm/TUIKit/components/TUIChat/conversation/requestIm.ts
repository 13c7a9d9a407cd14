import type { ChatRequests } from '@/api/chat'
import { loggedInSoon } from '@/utils/chat/imLogin'

/** A request to the chat service. Unlike `imUtil`, it rejects, so that the page can show the failure. */
export const requestIm = async <Name extends keyof ChatRequests>(name: Name, ...args: Parameters<ChatRequests[Name]>) =>
  (await loggedInSoon()).request(name, ...args)
