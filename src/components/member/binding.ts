import type { Next } from '@/composables/useAction'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { readError } from '@/utils/network/readError'
import { tool } from '@/utils/tool'
import { confirm } from '@/utils/ui/confirm'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The account was bound to the member programme. Open pages that were refused read again. */
    'member:bound': () => void
  }
}

/** The server refused because no account of the member programme is bound. */
export const needsBinding = (error: unknown) => readError(error).code === 'mv_bind_require'

/**
 * Whether an account of the member programme is bound. If that can't be told, the user may go on. A purchase asks first:
 *
 *   action.run(isMemberBound, bound => (bound ? { go: openOrder } : offerBinding()), { reads: true })
 */
export async function isMemberBound(): Promise<boolean> {
  const reply = await tool.getGamerIdentityInfo({ isConnectMv: true })
  return reply?.data?.isConnectMv !== false
}

/** Says that a purchase (or another action) needs the binding, and resolves to the way there if the user wants it. */
export async function offerBinding(
  page = link('/pagesMvMember/bind', { from: 'shop' }),
  refused = '购买',
): Promise<Next | void> {
  const content = `当前账号未绑定Morvane账号，无法${refused}`
  if (await confirm({ content, cancelText: '再想想', confirmText: '去绑定' }))
    return { go: () => router.navigateTo(page) }
}
