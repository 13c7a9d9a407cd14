import { router } from '@/utils/navigation/routerUtil'

export const isWebLink = (url: string) => /^https?:\/\/[a-z\d-]+(\.[a-z\d-]+)+(:\d+)?([/?#]\S*)?$/i.test(url)

/** Whoever sends a message chooses its links, so only web addresses open. */
export function openWebLink(url: string) {
  if (isWebLink(url)) router.navigateTo(url)
}
