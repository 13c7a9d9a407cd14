import type { GlobalSearchReply, SearchType } from '@/api/search'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'
import { markRead } from '@/utils/time/readTime'

const PAGE_SIZE = 10

const listNames = {
  game: 'gameList',
  post: 'postList',
  srvproduct: 'srvProductList',
  quest: 'questList',
  gamer: 'gamerList',
} as const satisfies Record<SearchType, keyof GlobalSearchReply>

export type Hit<Type extends SearchType> = NonNullable<GlobalSearchReply[(typeof listNames)[Type]]>[number]

interface HitList<Type extends SearchType> {
  rowKey: keyof Hit<Type>
  empty: string
  /** When the row below the hits shows; a failed page always offers a retry there. */
  foot?: 'more' | 'always'
}

export const hitLists: { [Type in SearchType]: HitList<Type> } = {
  game: { rowKey: 'gameId', empty: '未搜索到相关游戏', foot: 'more' },
  post: { rowKey: 'postId', empty: '暂无动态', foot: 'more' },
  srvproduct: { rowKey: 'productId', empty: '暂无服务' },
  quest: { rowKey: 'questId', empty: '未搜索到相关任务' },
  gamer: { rowKey: 'gamerTargetId', empty: '未搜索到相关vez', foot: 'always' },
}

/** One page of hits. The server decides on its size, so a short one is the last. */
export async function searchPage<Type extends SearchType>(type: Type, keyword: string, pageNum: number) {
  const { data } = await http.post('/search/globalSearch', { pageNum, keyword, type }).then(requireData)
  return markRead({ data: data![listNames[type]] as Hit<Type>[] | undefined, pageSize: PAGE_SIZE })
}
