import { usePage, whenOnTop } from '@shell/pages'
import type { ServerCode } from '@/api/common'
import type { PostRecord } from '@/api/post'
import { useResource } from '@/composables/useResource'
import { currentUser } from '@/mixins/basics'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { readError } from '@/utils/network/readError'

const pageOf = ({ dataType }: PostRecord) =>
  dataType === 'game_strategy' ? '/pagesPost/strategyDetail' : '/pagesPost/postDetail'

/**
 * The post that the page's query names, as the logged-in gamer sees it. With one of the `notFoundCodes` it is "empty",
 * and nothing is toasted. A link that brings a guide to the post page, or a post to the guide page, is passed on.
 */
export function usePostRecord(notFoundCodes: ServerCode[]) {
  const page = usePage()
  const { postId } = page.query

  async function getPostDetail(): Promise<{ data?: PostRecord }> {
    if (!postId) return {}
    try {
      const { data } = await http.get('/post/getPostDetailInfoById/:postId', { postId }, { showToast: false })
      if (!data || pageOf(data) === `/${page.route}`) return { data }
      whenOnTop(page, () => router.redirectToWithParams(pageOf(data), page.query))
      return new Promise(() => {}) // loading, until the other page is there
    } catch (error) {
      if (notFoundCodes.some(code => code === readError(error).code)) return {}
      throw error
    }
  }

  return useResource(getPostDetail, { key: () => currentUser.value?.gamerId })
}
